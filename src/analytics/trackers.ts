import type { EChartPeriod } from "../model/chart";
import type { EBuySellType, EOrderExpiry, EOrderTypeLabel, ETradeFillPolicy } from "../model/order";
import type { OpenOrder, PendingOrder } from "../model/orderRecords";
import type { LoginUser, TradingAccount } from "../model/session";
import type { EWatchlistFilter, SymbolDetails } from "../model/symbol";
import type { EThemeScheme } from "../core/theme/theme";
import type {
  EActionClick,
  EAdjustAction,
  EFeaturePopupAction,
  EMixpanelChartSetting,
  EOrderFieldAction,
  ESignalInterestAction,
} from "./eventNames";
import type {
  EBulkCloseType,
  EMixpanelChartSettingSource,
  EMixpanelPositionModuleTab,
  EMixpanelProperties,
  EMPModalType,
  EPage,
} from "./vocabulary";

/** What is reported about something. A property without a value isn't sent. */
export type AnalyticsProperties = {
  readonly [Property in EMixpanelProperties]?: string | number | boolean | null;
};

export type UserTracker = {
  /** Once an account is selected: who the user is from now on. */
  identifyUser(account: TradingAccount): void;
  login(user: LoginUser): void;
  /** Before the server is told. */
  logout(isSwitch?: boolean): void;
  /** The target as it was listed before the switch. */
  switchAccount(account: TradingAccount): void;
  accountSwitchClicked(): void;
  accountSwitchConfirmClicked(): void;
};

export type SuperPropertiesTracker = {
  /** What every later event carries. */
  registerSuperProperties(properties: AnalyticsProperties): void;
};

export type PageTracker = {
  trackPageView(page: EPage): void;
  pageClick(page?: EPage): void;
  actionClick(click: { action: EActionClick | undefined; symbol?: string }): void;
  watchlistClick(filter?: EWatchlistFilter): void;
  appearancePreferenceClick(scheme?: EThemeScheme): void;
  confirmLinkAccountClick(accountNumber?: string): void;
};

export type FeaturePopupTracker = {
  trackPopupAction(action: EFeaturePopupAction): void;
};

export type SignalTracker = {
  signalInterest(interest: { action: ESignalInterestAction; symbol?: string }): void;
};

type OrderClick = {
  symbol?: string;
  /** The side as the user reads it. */
  direction?: string;
};
type TicketField = { symbol?: string; modalType?: EMPModalType };
type BulkClick = { symbol?: string; numOfPositions?: number };
type BulkSubmit = { symbolDetails?: SymbolDetails; numOfPositions?: number };

/** What the ticket and the edit forms hold, as they hold it. */
export type ReportedOrderForm = {
  readonly volume?: string | number;
  readonly orderTypeLabel?: EOrderTypeLabel;
  readonly fillPolicy?: string | number;
  readonly price?: string | number;
  readonly priceTrigger?: string | number;
  readonly stopLoss?: string | number;
  readonly takeProfit?: string | number;
  readonly tradeExpiry?: EOrderExpiry;
  readonly expiration?: number;
};

type EditedOrder =
  | { positionModuleTab: typeof EMixpanelPositionModuleTab.OPEN_POSITIONS; order: OpenOrder }
  | { positionModuleTab: typeof EMixpanelPositionModuleTab.PENDING_ORDERS; order: PendingOrder };

/** The order that the chart starts or stops drawing. Prices are 0 where the order has none. */
export type ReportedTrackedOrder = Pick<OpenOrder, "symbol" | "orderId" | "orderType"> & {
  readonly stopLoss: number;
  readonly takeProfit: number;
  readonly entryPrice: number;
};

export type OrderTracker = {
  OCTEnableDisableClick(enabled: boolean): void;
  OCTAgreementClick(): void;
  tradeClick(click: OrderClick): void;
  placeTradeOrderClick(click: OrderClick & { orderType?: EOrderTypeLabel }): void;
  /** Once the order was accepted. */
  tradeOrderSubmit(order: {
    values: ReportedOrderForm;
    symbolDetails?: SymbolDetails;
    buySellType?: EBuySellType;
    displayTime?: string;
  }): void;
  closeOrderClick(click: OrderClick): void;
  closeOrderSubmit(close: {
    values: { lotSize?: string | number; fillPolicy?: string | number };
    order: OpenOrder;
    livePrice?: string | number;
  }): void;
  bulkCloseClick(click: BulkClick): void;
  bulkClosePositionsClick(click: BulkClick & { bulkCloseType?: EBulkCloseType }): void;
  bulkClosePositionsSubmit(submit: BulkSubmit & { bulkCloseType?: EBulkCloseType }): void;
  deleteOrderClick(click: OrderClick): void;
  deletePendingOrderSubmit(deletion: { order: PendingOrder; livePrice?: string | number }): void;
  bulkDeleteClick(click: BulkClick): void;
  bulkDeletePendingOrdersSubmit(submit: BulkSubmit): void;
  orderFieldClick(click: TicketField & { action: EOrderFieldAction }): void;
  /** Only the last of a run of taps is reported. */
  increaseDecrease(step: TicketField & { action: EAdjustAction }): void;
  orderTypeSelect(choice: TicketField & { orderTypeLabel?: EOrderTypeLabel }): void;
  fillPolicySelect(choice: TicketField & { fillPolicy?: ETradeFillPolicy }): void;
  expirySelect(choice: TicketField & { expiryType?: EOrderExpiry }): void;
  expiryDateSelect(choice: TicketField): void;
  expiryTimeSelect(choice: TicketField): void;
  editOrderClick(
    click: OrderClick & {
      orderType?: EOrderTypeLabel;
      positionModuleTab: EMixpanelPositionModuleTab;
    },
  ): void;
  editOrderSubmitted(
    edit: EditedOrder & { values: ReportedOrderForm; livePrice?: string | number },
  ): void;
  trackOrderClick(click: {
    trackOrderParams: ReportedTrackedOrder;
    livePrice?: string | number;
    priceTrigger?: string | number;
    positionModuleTab: EMixpanelPositionModuleTab;
    /** Whether tracking starts. */
    isTracking: boolean;
  }): void;
};

export type ChartTracker = {
  indicatorSelect(choice: { symbol?: string; indicator?: string }): void;
  chartTypeSelected(choice: { symbol?: string; chartType?: string }): void;
  timeframeSelected(choice: { symbol?: string; timeframe: EChartPeriod }): void;
  chartSettingItemsClicked(click: {
    action: EMixpanelChartSetting;
    symbol?: string;
    source?: EMixpanelChartSettingSource;
    isEnabled?: boolean;
  }): void;
  /** Tools as the chart page names them. */
  chartDrawToolSelected(drawing: { symbol?: string; drawingTool?: string }): void;
  chartDrawingCompleted(drawing: { symbol?: string; drawingTool?: string }): void;
  chartDeleteDrawingClicked(drawing: { symbol?: string; drawingTool?: string }): void;
};

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EMixpanelPositionModuleTab } from "../../analytics/vocabulary";
import { companyService } from "../../core/company/company";
import { mapAlertMessageTitleUpdateOrder } from "../../core/orderLabels";
import { LatestOnly } from "../../core/state/latest";
import { accountChanged, sessionEnded } from "../../core/state/lifecycle";
import { symbolOrderDetails } from "../../market/marketAPI";
import { EAssetsOrderTab, mapOrderTypeToOrderTypeLabel } from "../../model/order";
import { livePriceOf } from "../../orders/livePrice";
import { orderService } from "../../orders/orders";
import { isOutcomeUnknown } from "../../orders/tradeResult";
import { appNavigationService } from "../../session/appNavigation";
import { EMPTY_FORM, OrderFormService } from "../orderForm";
import { showNotification } from "../showNotification";
import { marketOrderUpdateRequest, pendingOrderUpdateRequest } from "../rules/requests";
import type { OrderSnapshot } from "../rules/requests";
import { generateOrderPlacedMessage } from "../rules/resultText";
import { reportedValues } from "../rules/values";
import { limitTradeAPI, marketTradeAPI } from "../tradeAPI";
import { type EditedOrder, formValuesOf, hasChanges, isPosition } from "./editedOrder";

interface EditContext {
  /** The position or pending order. Once there is none, the edit screen closes. */
  order?: EditedOrder;
  loadingSymbolDetails: boolean;
  /** A change got no answer, so `order` may no longer be what the broker holds. */
  mayHaveChanged?: boolean;
}

/** The two screens have closed by then. */
const TOAST_DELAY_MS = 500;

/** Changes a position or a pending order. It shares no state with the ticket. */
class EditOrderFormService extends OrderFormService<EditContext> {
  readonly isEdit = true;
  private readonly latestDetails = new LatestOnly();

  constructor() {
    super();
    this.context = { ...EMPTY_FORM, loadingSymbolDetails: false };
    sessionEnded.subscribe(() => this.setOrder(undefined));
    accountChanged.subscribe(() => this.setOrder(undefined));
  }

  /** Nothing of the edit before stays, least of all another symbol's details. */
  setOrder(order: EditedOrder | undefined) {
    this.latestDetails.cancel();
    this.startOver({ order, loadingSymbolDetails: false });
    this.context.orderType = order?.orderType;
  }

  /** The form is filled in the same moment as the details come, so it never shows without the stops. */
  async fetchSymbolOrderDetails() {
    const { order } = this.context;
    if (!order) return;
    this.context.loadingSymbolDetails = true;
    const { superseded, reply } = await this.latestDetails.run((signal) =>
      symbolOrderDetails({ symbol: order.symbol }, { signal }),
    );
    if (superseded) return;
    this.context.loadingSymbolDetails = false;
    this.context.symbolDetails = reply?.result;
    if (reply?.result) this.formReset(formValuesOf(order, reply.result));
  }

  /** Ends the edit. The list of all orders next opens where this order is. */
  close() {
    const { order } = this.context;
    if (!order) return;
    appNavigationService.setTransactionSelectedTab(
      isPosition(order) ? EAssetsOrderTab.OPEN_POSITION : EAssetsOrderTab.PENDING_ORDER,
    );
    this.context.order = undefined;
  }

  /** The update button. Without a change it only closes. */
  submit() {
    const { order, symbolDetails, loading, mayHaveChanged } = this.context;
    if (!order || !symbolDetails || loading) return;
    const values = this.submittedValues();
    if (!mayHaveChanged && !hasChanges(values, formValuesOf(order, symbolDetails)))
      return this.close();
    const snapshot = this.takeSnapshot(values, order.orderId);
    if (snapshot) this.confirmOrExecute(snapshot, (change) => this.updateOrder(change, order));
  }

  private async updateOrder(change: OrderSnapshot, order: EditedOrder) {
    const sent = await this.send(change, () => {
      reportSubmitted(change, order);
      return isPosition(order)
        ? marketTradeAPI.update(marketOrderUpdateRequest(change, order))
        : limitTradeAPI.update(pendingOrderUpdateRequest(change, order));
    });
    if (!sent) return undefined;

    const { result, isStillOwn } = sent;
    const title = mapAlertMessageTitleUpdateOrder(mapOrderTypeToOrderTypeLabel(order.orderType));
    const message = generateOrderPlacedMessage(change, {
      isMT5: companyService.isMT5,
      entryPrice: isPosition(order) ? order.openPrice : undefined,
    });
    showNotification(result, { title, message }, TOAST_DELAY_MS);
    if (isOutcomeUnknown(result) && isStillOwn) this.context.mayHaveChanged = true;
    if (result.success && isStillOwn) {
      const list = isPosition(order) ? "orders" : "pendingOrders";
      void orderService.refreshList(list, { withLoader: true });
      this.close();
    }
    return result;
  }
}

function reportSubmitted({ values }: OrderSnapshot, order: EditedOrder) {
  const { OPEN_POSITIONS, PENDING_ORDERS } = EMixpanelPositionModuleTab;
  mixpanelAnalysisService.order.editOrderSubmitted({
    values: reportedValues(values),
    livePrice: livePriceOf(order),
    ...(isPosition(order)
      ? { order, positionModuleTab: OPEN_POSITIONS }
      : { order, positionModuleTab: PENDING_ORDERS }),
  });
}

export const editOrderService = new EditOrderFormService();

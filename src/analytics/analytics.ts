import { guarded } from "./guard";
import type {
  ChartTracker,
  FeaturePopupTracker,
  OrderTracker,
  PageTracker,
  SignalTracker,
  SuperPropertiesTracker,
  UserTracker,
} from "./trackers";

/** These operations don't send anything yet: no analytics kit is connected. */
const sendsNothingYet = () => {};

const user: UserTracker = {
  identifyUser: sendsNothingYet,
  login: sendsNothingYet,
  logout: sendsNothingYet,
  switchAccount: sendsNothingYet,
  accountSwitchClicked: sendsNothingYet,
  accountSwitchConfirmClicked: sendsNothingYet,
};

const superProperties: SuperPropertiesTracker = { registerSuperProperties: sendsNothingYet };

const page: PageTracker = {
  trackPageView: sendsNothingYet,
  pageClick: sendsNothingYet,
  actionClick: sendsNothingYet,
  watchlistClick: sendsNothingYet,
  appearancePreferenceClick: sendsNothingYet,
  confirmLinkAccountClick: sendsNothingYet,
};

const featurePopup: FeaturePopupTracker = { trackPopupAction: sendsNothingYet };

const signal: SignalTracker = { signalInterest: sendsNothingYet };

const order: OrderTracker = {
  OCTEnableDisableClick: sendsNothingYet,
  OCTAgreementClick: sendsNothingYet,
  tradeClick: sendsNothingYet,
  placeTradeOrderClick: sendsNothingYet,
  tradeOrderSubmit: sendsNothingYet,
  closeOrderClick: sendsNothingYet,
  closeOrderSubmit: sendsNothingYet,
  bulkCloseClick: sendsNothingYet,
  bulkClosePositionsClick: sendsNothingYet,
  bulkClosePositionsSubmit: sendsNothingYet,
  deleteOrderClick: sendsNothingYet,
  deletePendingOrderSubmit: sendsNothingYet,
  bulkDeleteClick: sendsNothingYet,
  bulkDeletePendingOrdersSubmit: sendsNothingYet,
  orderFieldClick: sendsNothingYet,
  increaseDecrease: sendsNothingYet,
  orderTypeSelect: sendsNothingYet,
  fillPolicySelect: sendsNothingYet,
  expirySelect: sendsNothingYet,
  expiryDateSelect: sendsNothingYet,
  expiryTimeSelect: sendsNothingYet,
  editOrderClick: sendsNothingYet,
  editOrderSubmitted: sendsNothingYet,
  trackOrderClick: sendsNothingYet,
};

const chart: ChartTracker = {
  indicatorSelect: sendsNothingYet,
  chartTypeSelected: sendsNothingYet,
  timeframeSelected: sendsNothingYet,
  chartSettingItemsClicked: sendsNothingYet,
  chartDrawToolSelected: sendsNothingYet,
  chartDrawingCompleted: sendsNothingYet,
  chartDeleteDrawingClicked: sendsNothingYet,
};

/** All that the app reports about its use goes through here: a tracker, and an operation of it. */
export const mixpanelAnalysisService = {
  user: guarded("user", user),
  superProperties: guarded("superProperties", superProperties),
  order: guarded("order", order),
  page: guarded("page", page),
  chart: guarded("chart", chart),
  featurePopup: guarded("featurePopup", featurePopup),
  signal: guarded("signal", signal),
};

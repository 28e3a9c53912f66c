export { AlertManager } from "./AlertManager";
export { alertService } from "./alertService";
export { type AlertOptions, EAlertSubmitType } from "./options";
export {
  removeAlertsOfOtherUsers,
  removeEarlierAlerts,
  removeGate,
  setPortalContext,
} from "./alertQueue";
export { PORTAL_GATE_ALERT, PortalGate, PortalProvider, usePortalContext } from "./portal";
export { useInitMobileAlert } from "./useInitMobileAlert";

export { AlertManager } from "./AlertManager";
export { alertService } from "./alertService";
export { type AlertOptions, EAlertSubmitType } from "./options";
export {
  gateEmptied,
  isGateEmpty,
  PORTAL_GATE_ALERT,
  PortalGate,
  PortalProvider,
  removeGate,
  setPortalContext,
  usePortalContext,
} from "./portal";
export { useInitMobileAlert } from "./useInitMobileAlert";

export { AlertManager } from "./AlertManager";
export { alertService } from "./alertService";
export { type AlertOptions, type AlertType, EAlertSubmitType } from "./options";
export {
  getPortalContext,
  PORTAL_GATE_ALERT,
  PortalGate,
  PortalProvider,
  removeGate,
  setPortalContext,
  teleportToGate,
  usePortalContext,
} from "./portal";
export { useInitMobileAlert } from "./useInitMobileAlert";
export { WebModal } from "./WebModal";

import { AlertManager } from "./AlertManager";
import { type AlertHandler, alertService } from "./alertService";

let refresh = 0;

const handler: AlertHandler = {
  alert(options) {
    const { type, message, title, id, noButton, absoluteAlert } = options;
    const { kind, toastDelay, isAnotherUsers, onAfterCancel, onBeforeCancel } = options;
    // Each one differs from all before, so that a toast over a toast gets its full time, also where
    // several come in one render.
    refresh += 1;
    AlertManager().alert({
      type,
      message,
      title,
      id,
      noButton,
      absoluteAlert,
      kind,
      toastDelay,
      isAnotherUsers,
      onAfterCancel,
      onBeforeCancel,
      refresh,
    });
  },
};

/** The root calls it while it renders, before any service starts and may have something to say. */
export function useInitMobileAlert() {
  alertService.setAlertHandler(handler);
}

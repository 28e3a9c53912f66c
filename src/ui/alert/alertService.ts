import type { AlertOptions } from "./options";

export interface AlertHandler {
  alert(options: AlertOptions): void;
}

let handler: AlertHandler | undefined;

/** Shows alerts for code that holds no screen. */
export const alertService = {
  /** The latest one counts. */
  setAlertHandler(newHandler: AlertHandler) {
    handler = newHandler;
  },
  showAlert(options: AlertOptions) {
    handler?.alert(options);
  },
};

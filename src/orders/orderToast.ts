import { alertService, gateEmptied, PORTAL_GATE_ALERT } from "../ui/alert";
import type { AlertOptions } from "../ui/alert";

type OrderToast = Pick<AlertOptions, "type" | "title" | "message">;

let isBulkShown = false;
let waiting: OrderToast | undefined;

/** The dialog has faded away by then, or another has taken its place. */
const TOAST_DELAY_MS = 100;

/** What the alert gate shows, or is about to, is a bulk question or its result. */
export function keepGateForBulk() {
  isBulkShown = true;
}

gateEmptied.subscribe(({ name }) => {
  if (name !== PORTAL_GATE_ALERT) return;
  isBulkShown = false;
  setTimeout(() => {
    if (isBulkShown || !waiting) return;
    showOrderToast(waiting);
    waiting = undefined;
  }, TOAST_DELAY_MS);
});

/**
 * Tells what has become of an order. A toast would take the bulk question away, and the tap that was
 * meant for CONFIRM would close a row: while that or its result is up, a success is left to the lists,
 * and a failure waits.
 */
export function showOrderToast(toast: OrderToast) {
  if (!isBulkShown) alertService.showAlert({ ...toast, absoluteAlert: true });
  else if (toast.type === "error") waiting = toast;
}

import { sessionEnded } from "../core/state/lifecycle";
import { accountSelected } from "../session/events";
import { watchUser } from "../session/watchUser";
import { alertService, gateEmptied, isGateEmpty, PORTAL_GATE_ALERT, removeGate } from "../ui/alert";
import type { AlertOptions } from "../ui/alert";

type OrderToast = Pick<AlertOptions, "type" | "title" | "message">;

let isBulkShown = false;
let isErrorShown = false;
/** Whether the toast on screen tells of an order of the user before. */
let isAnotherUsers: (() => boolean) | undefined;
let waiting: OrderToast | undefined;
let afterError: (() => void) | undefined;

/** The dialog has faded away by then, or another has taken its place. */
const TOAST_DELAY_MS = 100;

/** What the alert gate shows, or is about to, is a bulk question or its result. */
export function keepGateForBulk() {
  isBulkShown = true;
}

gateEmptied.subscribe(({ name }) => {
  if (name !== PORTAL_GATE_ALERT) return;
  isBulkShown = false;
  isErrorShown = false;
  isAnotherUsers = undefined;
  setTimeout(() => {
    if (isBulkShown) return;
    if (waiting) showOrderToast(waiting);
    else if (isGateEmpty(name)) {
      afterError?.();
      afterError = undefined;
    }
    waiting = undefined;
  }, TOAST_DELAY_MS);
});

sessionEnded.subscribe(() => (afterError = undefined));

// A result may have come on the login screen, just before somebody else signs in there.
accountSelected.subscribe(() => {
  if (isAnotherUsers?.()) removeGate(PORTAL_GATE_ALERT);
});

/**
 * Tells what has become of an order. A toast would take the bulk question away, and the tap that was
 * meant for CONFIRM would close a row: while that or its result is up, a success is left to the lists,
 * and a failure waits.
 */
export function showOrderToast(toast: OrderToast) {
  const isError = toast.type === "error";
  if (isBulkShown) {
    if (isError) waiting = toast;
    return;
  }
  isErrorShown = isError;
  isAnotherUsers = watchUser();
  alertService.showAlert({ ...toast, absoluteAlert: true });
}

/** Takes away an older alert before an order's toast comes, but for a bulk question or its result. */
export function makeWayForToast() {
  if (!isBulkShown) removeGate(PORTAL_GATE_ALERT);
}

/** For an alert that would take the place of what tells of a failed order, or of a bulk request. */
export function afterOrderError(show: () => void) {
  if (isErrorShown || isBulkShown) afterError = show;
  else show();
}

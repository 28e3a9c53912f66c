import { accountSelected } from "../session/events";
import { watchUser } from "../session/watchUser";
import { alertService, removeNewsOfOtherUsers } from "../ui/alert";
import type { AlertOptions } from "../ui/alert";

// A result may have come on the login screen, just before somebody else signs in there.
accountSelected.subscribe(removeNewsOfOtherUsers);

/** Tells what has become of an order. With a delay, the screen that was left is gone by then. */
export const showOrderToast = (
  toast: Pick<AlertOptions, "type" | "title" | "message">,
  toastDelay?: number,
) =>
  alertService.showAlert({
    ...toast,
    absoluteAlert: true,
    kind: toast.type === "error" ? "orderFailure" : "orderSuccess",
    toastDelay,
    isAnotherUsers: watchUser(),
  });

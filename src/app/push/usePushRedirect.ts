import { useEffect } from "react";

import { notificationsService } from "../../notifications/notifications";

function redirectIfPushWaits() {
  if (!notificationsService.context.pushedNotification) return;
  import("./redirect")
    .then(({ redirectFromNotification }) => redirectFromNotification())
    .catch((error: unknown) => console.error("A push led nowhere:", error));
}

/** For the main screens: a push that was tapped before they stood has waited for them. */
export function usePushRedirect() {
  useEffect(() => {
    redirectIfPushWaits();
    notificationsService.subscribe(redirectIfPushWaits);
    return () => notificationsService.unsubscribe(redirectIfPushWaits);
  }, []);
}

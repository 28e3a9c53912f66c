import { NotificationsScreen } from "../../notifications/list/NotificationsScreen";
import { onNotificationPress } from "./notificationRedirection";

/** Handles presses here, because `notifications/` can't import the services that they need. */
export function NotificationsRoute() {
  return <NotificationsScreen onNotificationPress={onNotificationPress} />;
}

import { NotificationsScreen } from "../../notifications/list/NotificationsScreen";
import { onNotificationPress } from "./notificationRedirection";

/** The list's entries lead into areas that the list doesn't know. */
export function NotificationsRoute() {
  return <NotificationsScreen onNotificationPress={onNotificationPress} />;
}

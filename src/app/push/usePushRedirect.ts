import { useEffect } from "react";

import { useCompanyIntegration } from "../../core/company/integration";
import { useNotificationsWithKeys } from "../../notifications/notifications";
import { redirectFromNotification } from "./redirect";

/** For the main screens: a push that was tapped before they stood has waited for them. */
export function usePushRedirect() {
  const mainProductCode = useCompanyIntegration();
  const { pushedNotification, notificationSettingsType } = useNotificationsWithKeys([
    "pushedNotification",
    "notificationSettingsType",
  ]);
  useEffect(() => {
    if (!pushedNotification || notificationSettingsType === undefined) return;
    redirectFromNotification({ notificationSettingsType, mainProductCode });
  }, [pushedNotification, notificationSettingsType, mainProductCode]);
}

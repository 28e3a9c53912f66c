import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect } from "react";
import { View } from "react-native";

import { companyService } from "../../core/company/company";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";
import { createStyles } from "../../ui/styles";
import { notificationsService, useNotificationsWithKeys } from "../notifications";
import type { NotificationPressHandler } from "./NotificationItem";
import { NotificationMessagesList } from "./NotificationMessagesList";
import { NotificationTopTabBar } from "./NotificationTopTabBar";

/** What the user has been told, one kind at a time. */
export function NotificationsScreen({
  onNotificationPress,
}: {
  onNotificationPress: NotificationPressHandler;
}) {
  const styles = useStyles();
  const { messages, loadingMessages, selectedNotificationType } = useNotificationsWithKeys([
    "messages",
    "loadingMessages",
    "selectedNotificationType",
  ]);

  useEffect(() => void notificationsService.fetchNotificationSummary(), []);
  useFocusEffect(
    useCallback(() => {
      void notificationsService.fetchNotificationsByType(selectedNotificationType);
      void companyService.init();
    }, [selectedNotificationType]),
  );

  return (
    <View style={styles.screen}>
      <NavigationHeader autoPadding />
      <NotificationTopTabBar />
      <NotificationMessagesList
        loading={loadingMessages}
        messages={messages}
        notificationType={selectedNotificationType}
        onPress={onNotificationPress}
      />
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

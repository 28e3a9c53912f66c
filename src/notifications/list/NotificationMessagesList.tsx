import { useCallback } from "react";
import { FlatList } from "react-native";

import { companyService } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { ENotificationType } from "../../model/notification";
import type { AppNotification } from "../../model/notification";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { usePullToRefresh } from "../../ui/lists/PullToRefresh";
import { useUniqueKeys } from "../../ui/lists/uniqueKeys";
import { Loader } from "../../ui/loading/Loader";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { notificationsService } from "../notifications";
import { NotificationItem } from "./NotificationItem";
import type { NotificationPressHandler } from "./NotificationItem";

interface NotificationMessagesListProps {
  loading: boolean;
  failed: boolean;
  messages: readonly AppNotification[];
  notificationType: ENotificationType;
  onPress: NotificationPressHandler;
}

const idOf = ({ id }: AppNotification) => id;

async function reload() {
  await notificationsService.fetchNotifications();
  await companyService.init();
}

export function NotificationMessagesList({
  loading,
  failed,
  messages,
  notificationType,
  onPress,
}: NotificationMessagesListProps) {
  const { t } = useTranslation();
  const refreshControl = usePullToRefresh(reload);
  const keyOf = useUniqueKeys(messages, idOf);
  const renderItem = useCallback(
    ({ item }: { item: AppNotification }) => (
      <NotificationItem notification={item} notificationType={notificationType} onPress={onPress} />
    ),
    [notificationType, onPress],
  );

  if (loading) return <Loader size={26} colorIndex={2} />;
  if (messages.length === 0) {
    const text = failed
      ? "Unable to retrieve details. Please try again."
      : "No notifications available.";
    return <EmptyDescription text={t(text)} />;
  }
  return (
    <FlatList
      data={messages}
      keyExtractor={keyOf}
      renderItem={renderItem}
      initialNumToRender={10}
      windowSize={10}
      removeClippedSubviews
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
      refreshControl={refreshControl}
      ListFooterComponent={<FooterText notificationType={notificationType} />}
    />
  );
}

function FooterText({ notificationType }: { notificationType: ENotificationType }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <AndroidText style={styles.footer}>
      {notificationType === ENotificationType.INFORMATION
        ? t("Notification shown is up to 10 days only.")
        : t("Notification shown is up to 30 days only.")}
    </AndroidText>
  );
}

const useStyles = createStyles(({ colors }) => ({
  footer: {
    padding: convertSize(20),
    ...textStyles.caption,
    textAlign: "center",
    color: colors.text[2],
  },
}));

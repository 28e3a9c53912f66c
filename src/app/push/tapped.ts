import { switchTo } from "../../account/switchAccount/switchTo";
import { ENotificationSettingsType } from "../../model/notification";
import type { TradingAccountIdentity } from "../../model/session";
import { notificationsService } from "../../notifications/notifications";
import { normaliseRawPushNotificationData } from "../../notifications/pushMessage";
import type { PushPayload } from "../../notifications/pushMessage";
import { badge } from "../../platform/push";
import type { PushMessage } from "../../platform/push";
import { authService } from "../../session/auth";

/** Ends when the app works on the account that the push is about, if it can. */
async function switchToTargetedAccount({ metatraderId, serverId }: PushPayload) {
  const { selectedTradingAccount: current, userProfile } = authService.context;
  if (!metatraderId || !serverId || !current?.metatraderId || !current.serverId) return;
  const isMeant = (account: TradingAccountIdentity) =>
    account.metatraderId === metatraderId && account.serverId === serverId;
  if (isMeant(current)) return;
  const target = userProfile?.tradingAccounts.find(isMeant);
  if (target?.canSwitch) await switchTo(target);
}

/** Keeps the push until the main screens stand and one of them can open for it. */
export async function handlePushNotification(payload: PushPayload) {
  // What opens for the push must not ask for the old account's figures.
  await switchToTargetedAccount(payload);
  const { settingType, metatraderId = 0, orderId = 0 } = payload;
  if (settingType === ENotificationSettingsType.NT_ORDER_TPSL_FCM_CLOSE) {
    notificationsService.setOrderNotification({ metatraderId, orderId, settingType });
  }
  notificationsService.setPushNotificationData(payload);
  notificationsService.setNotificationSettingType(settingType);
}

export async function openPush(message: PushMessage) {
  await handlePushNotification(normaliseRawPushNotificationData(message));
  await badge.lower();
}

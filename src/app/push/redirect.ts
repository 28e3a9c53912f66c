import { EMobileBottomTabRoutes, EMobileMainRoutes, navigate } from "../../core/navigation";
import { EInfoTab, infoNavigationService } from "../../info/infoTab";
import { EMainProductCodeType } from "../../model/company";
import { ENotificationSettingsType, ENotificationType } from "../../model/notification";
import { EAssetsOrderTab } from "../../model/order";
import { notificationsService } from "../../notifications/notifications";

/** Where each back end lists closed positions. */
const historyTabOf = (mainProductCode: EMainProductCodeType) =>
  mainProductCode === EMainProductCodeType.METATRADER5 ||
  mainProductCode === EMainProductCodeType.CENTROID
    ? EAssetsOrderTab.POSITION_HISTORY
    : EAssetsOrderTab.ORDER_HISTORY;

function open(settingType: ENotificationSettingsType, mainProductCode: EMainProductCodeType) {
  switch (settingType) {
    case ENotificationSettingsType.NT_ORDER_TPSL_FCM_CLOSE:
      notificationsService.setNotificationType(ENotificationType.ORDER);
      return navigate(EMobileMainRoutes.NOTIFICATIONS_ORDER);
    case ENotificationSettingsType.NT_FCM_MARGIN_CALL:
      return navigate(EMobileMainRoutes.TRANSACTION, { defaultTab: EAssetsOrderTab.OPEN_POSITION });
    case ENotificationSettingsType.NT_FCM_MARGIN_STOP_OUT:
      return navigate(EMobileMainRoutes.TRANSACTION, { defaultTab: historyTabOf(mainProductCode) });
    case ENotificationSettingsType.NT_FCM_CALENDAR:
      infoNavigationService.setActiveTab(EInfoTab.CALENDAR);
      return navigate(EMobileBottomTabRoutes.INFO);
    case ENotificationSettingsType.NT_FCM_SIGNAL_EVENT:
      infoNavigationService.setActiveTab(EInfoTab.SIGNAL);
      return navigate(EMobileMainRoutes.SIGNAL);
    default:
      notificationsService.setNotificationType(ENotificationType.SYSTEM);
      void notificationsService.fetchNotifications();
      return navigate(EMobileMainRoutes.NOTIFICATIONS, { backRoute: EMobileBottomTabRoutes.INDEX });
  }
}

/** Opens what a tapped push is about, once. */
export function redirectFromNotification({
  notificationSettingsType,
  mainProductCode,
}: {
  notificationSettingsType: ENotificationSettingsType;
  mainProductCode: EMainProductCodeType;
}) {
  open(notificationSettingsType, mainProductCode);
  notificationsService.resetNotificationSettingType();
  notificationsService.resetPushNotificationData();
}

import { t } from "../../core/language/translation";
import { ENotificationSettingsType } from "../../model/notification";
import type { NotificationSetting } from "../../model/notification";

interface SettingLabels {
  settingType: ENotificationSettingsType;
  title: () => string;
  description: (marginLevel: NotificationSetting["marginLevel"]) => string;
}

const NOTIFICATION_SETTINGS_LABELS = {
  MARGIN_CALL: {
    settingType: ENotificationSettingsType.NT_MARGIN_CALL,
    title: () => t("Margin Call"),
    description: (marginLevel) =>
      marginLevel == null
        ? ""
        : t(
            "Get alerted when your account equity falls below {{marginLevel}}% of the required margin. To maintain your positions, please add funds or close some open trades.",
            { marginLevel },
          ),
  },
  MARGIN_STOP_OUT: {
    settingType: ENotificationSettingsType.NT_MARGIN_STOP_OUT,
    title: () => t("Margin Stop Out"),
    description: (marginLevel) =>
      marginLevel == null
        ? ""
        : t(
            "Get alerted when your account equity drops below {{marginLevel}}% of the required margin. A stop out will result in closure some or all open positions.",
            { marginLevel },
          ),
  },
  LINKED_DEVICES: {
    settingType: ENotificationSettingsType.NT_SYSTEM_SECURITY,
    title: () => t("New Logins"),
    description: () => t("Get alerted when your account is accessed from a new device."),
  },
  SIGNAL: {
    settingType: ENotificationSettingsType.NT_SIGNAL_EVENT,
    title: () => t("New Favourite Signal"),
    description: () =>
      t("Be notified when there are new signals available for your favourite symbols."),
  },
} satisfies Record<string, SettingLabels>;

export const mapNotificationSettingTypeToDisplay = (
  settingType: ENotificationSettingsType,
): SettingLabels =>
  Object.values(NOTIFICATION_SETTINGS_LABELS).find((row) => row.settingType === settingType) ?? {
    settingType,
    title: () => "",
    description: () => "",
  };

export function filterNotificationSettingsByType(settings: readonly NotificationSetting[]) {
  const { MARGIN_CALL, MARGIN_STOP_OUT, SIGNAL, LINKED_DEVICES } = NOTIFICATION_SETTINGS_LABELS;
  const ofRows = (...rows: SettingLabels[]) =>
    settings.filter(({ settingType }) => rows.some((row) => row.settingType === settingType));
  return {
    marginSettings: ofRows(MARGIN_CALL, MARGIN_STOP_OUT),
    signalSettings: ofRows(SIGNAL).at(-1),
    linkedDeviceSettings: ofRows(LINKED_DEVICES).at(-1),
  };
}

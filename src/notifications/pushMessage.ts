import { isPropInvalid } from "../core/input/validators";
import { ENotificationSettingsType } from "../model/notification";
import { isRecord } from "../model/record";
import type { PushMessage } from "../platform/push";

/** What a push says, in the app's own terms. */
export interface PushPayload {
  settingType: ENotificationSettingsType;
  symbol?: string;
  /** Signal or calendar event */
  eventId?: string;
  /** Epoch milliseconds, 0 when the push names none */
  eventDate: number;
  metatraderId?: number;
  serverId?: number;
  orderId?: number;
  /** Device ids, separated by commas */
  activeAndroidDevice?: string;
  activeIosDevice?: string;
}

const settingTypes = new Map<unknown, ENotificationSettingsType>(
  (
    [
      "NT_ORDER_TPSL_FCM_CLOSE",
      "NT_FCM_MARGIN_CALL",
      "NT_FCM_MARGIN_STOP_OUT",
      "NT_FCM_CALENDAR",
      "NT_FCM_SYSTEM_SECURITY",
      "NT_FCM_SIGNAL_EVENT",
    ] as const
  ).map((name) => [name, ENotificationSettingsType[name]]),
);

/** Whatever the app has no screen for is news from the broker. */
export const convertStringToSettingType = (name: unknown) =>
  settingTypes.get(name) ?? ENotificationSettingsType.NT_FCM_SYSTEM_PUBLIC;

const text = (value: unknown) => (typeof value === "string" ? value : undefined);

/** The broker writes numbers as decimal texts. */
function number(value: unknown) {
  const figure = typeof value === "string" && value.trim() !== "" ? Number(value) : NaN;
  return Number.isFinite(figure) ? figure : undefined;
}

export function normaliseRawPushNotificationData({ data }: PushMessage): PushPayload {
  const said = isRecord(data) ? data : {};
  return {
    settingType: convertStringToSettingType(said["settingType"]),
    symbol: text(said["symbol"]),
    eventId: text(said["eventId"]),
    eventDate: number(said["eventDate"]) ?? 0,
    metatraderId: number(said["metatraderId"]),
    serverId: number(said["serverId"]),
    orderId: number(said["orderId"]),
    activeAndroidDevice: text(said["activeAndroidDevice"]),
    activeIosDevice: text(said["activeIosDevice"]),
  };
}

/** A push that says nothing but its headline: for everyone, whoever is signed in. */
export const checkIsSystemNotification = ({ data }: PushMessage) => isPropInvalid(data);

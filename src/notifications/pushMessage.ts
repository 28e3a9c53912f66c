import { isPropInvalid } from "../core/input/validators";
import { ENotificationSettingsType } from "../model/notification";
import { isRecord } from "../model/record";
import type { PushMessage } from "../platform/push";

/** The kinds of push that the app tells apart. */
const KINDS = [
  "NT_ORDER_TPSL_FCM_CLOSE",
  "NT_FCM_MARGIN_CALL",
  "NT_FCM_MARGIN_STOP_OUT",
  "NT_FCM_CALENDAR",
  "NT_FCM_SYSTEM_SECURITY",
  "NT_FCM_SIGNAL_EVENT",
] as const;

/** Any other is news from the broker. */
const OTHER = "NT_FCM_SYSTEM_PUBLIC";

type PushSettingType = (typeof ENotificationSettingsType)[(typeof KINDS)[number] | typeof OTHER];

/** What a push says, in the app's own terms. */
export interface PushPayload {
  settingType: PushSettingType;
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

const settingTypes = new Map<unknown, PushSettingType>(
  KINDS.map((name) => [name, ENotificationSettingsType[name]]),
);

export const convertStringToSettingType = (name: unknown) =>
  settingTypes.get(name) ?? ENotificationSettingsType[OTHER];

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

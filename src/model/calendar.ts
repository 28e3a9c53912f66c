import type { ENotificationSettingsType } from "./notification.ts";

export const ECalendarType = { CATEGORY: "CATEGORY", COUNTRY: "COUNTRY", EVENT: "EVENT" } as const;
export type ECalendarType = (typeof ECalendarType)[keyof typeof ECalendarType];

/** The two ways in which events are grouped, for the filter and for recurring reminders. */
export type CalendarGroupType = Exclude<ECalendarType, "EVENT">;

/** Back ends differ in the kind: ids go back as they came, and are compared as texts. */
export type CalendarId = string | number;

/** The category of the platform's own events, which have no country. */
export const SYSTEM_CATEGORY = "System";

export interface CalendarEvent {
  id: CalendarId;
  name: string;
  dateUtc: number;
  /** "US", but also "EMU" and "UK". */
  countryCode?: string;
  /** Its category. */
  eventTypeDescription?: string;
  htmlDescription?: string;
  urlSource?: string;
  /** The user has a one-off reminder for it, `timeSet` minutes ahead. */
  isNotify?: boolean;
  timeSet?: number;
}

export interface CalendarEventCount {
  date: number;
  count: number;
}

/** A category or a country. */
export interface CalendarGroup {
  id: CalendarId;
  /** Its name in English. */
  value: string;
}

export interface CalendarFilterItem extends CalendarGroup {
  isHide?: boolean;
  calendarType: CalendarGroupType;
}

export interface CalendarHideEntry {
  calendarType: CalendarGroupType;
  /** All that are hidden from now on. */
  values: CalendarId[];
}

export const MIN_CALENDAR_NOTIFICATION_MINS = 1;
export const MAX_CALENDAR_NOTIFICATION_MINS = 60;

/** Of the back end's units, reminders use this one alone. */
export const ECalendarTimeUnit = { MINUTES: "MINUTES" } as const;
export type ECalendarTimeUnit = (typeof ECalendarTimeUnit)[keyof typeof ECalendarTimeUnit];

export interface CalendarNotificationGroup extends CalendarGroup {
  templateCode: ENotificationSettingsType;
  isNotify?: boolean;
  timeSet?: number;
}

export interface CalendarRecurringNotificationEntry {
  notificationTemplate: ENotificationSettingsType;
  timeSet: number;
  timeUnit?: ECalendarTimeUnit;
  /** All groups of this kind that are reminded of from now on. */
  values: CalendarId[];
}

export interface CalendarOneOffNotificationBody {
  /** The event's id. */
  value: CalendarId;
  timeSet: number;
  timeUnit: ECalendarTimeUnit;
  isNotify: boolean;
  notificationTemplate: ENotificationSettingsType;
}

export const DAY_MS = 86_400_000;

/** The first millisecond of the day that holds `time`, on a clock `offsetHours` east of UTC. */
export function startOfDayAt(time: number, offsetHours: number) {
  const ahead = Math.round(offsetHours * 3_600_000);
  return Math.floor((time + ahead) / DAY_MS) * DAY_MS - ahead;
}

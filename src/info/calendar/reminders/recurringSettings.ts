import { ECalendarTimeUnit, MIN_CALENDAR_NOTIFICATION_MINS } from "../../../model/calendar";
import type {
  CalendarNotificationGroup,
  CalendarRecurringNotificationEntry,
} from "../../../model/calendar";
import { ENotificationSettingsType } from "../../../model/notification";
import { idsOf, sortedAs } from "../groups/groups";
import type { TypedGroup } from "../groups/groups";

export interface ReminderGroup extends TypedGroup {
  isNotify?: boolean;
}

/** The back end keeps minutes for each group; the app has one switch and one time for all of them. */
export interface RecurringSettings {
  isNotify: boolean;
  timeSet: number;
  groups: readonly ReminderGroup[];
}

export const NO_REMINDERS: RecurringSettings = {
  isNotify: false,
  timeSet: MIN_CALENDAR_NOTIFICATION_MINS,
  groups: [],
};

/** The back end wants them in this order. */
const KINDS = [
  { type: "CATEGORY", template: ENotificationSettingsType.NT_CALENDAR_CATEGORY },
  { type: "COUNTRY", template: ENotificationSettingsType.NT_CALENDAR_COUNTRY },
] as const;

export function settingsOf(reply: readonly CalendarNotificationGroup[]): RecurringSettings {
  const first = reply.find(({ isNotify, timeSet }) => isNotify && timeSet);
  return {
    isNotify: first !== undefined,
    timeSet: first?.timeSet ?? MIN_CALENDAR_NOTIFICATION_MINS,
    groups: KINDS.flatMap(({ type, template }) =>
      sortedAs(
        type,
        reply.filter(({ templateCode }) => templateCode === template),
      ),
    ),
  };
}

/** Switched off, every group goes off whatever its tick. */
export function entriesOf(settings: RecurringSettings): CalendarRecurringNotificationEntry[] {
  const { isNotify, timeSet, groups } = settings;
  const ticked = groups.filter((group) => group.isNotify);
  return KINDS.map(({ type, template }) => ({
    notificationTemplate: template,
    ...(isNotify
      ? { timeSet, timeUnit: ECalendarTimeUnit.MINUTES, values: idsOf(type, ticked) }
      : { timeSet: MIN_CALENDAR_NOTIFICATION_MINS, values: [] }),
  }));
}

/** Both list the same groups in the same order. */
export function differsFrom(loaded: RecurringSettings, edited: RecurringSettings) {
  if (!edited.isNotify) return loaded.isNotify;
  if (loaded.isNotify && edited.timeSet !== loaded.timeSet) return true;
  return edited.groups.some(({ isNotify }, index) => !isNotify !== !loaded.groups[index]?.isNotify);
}

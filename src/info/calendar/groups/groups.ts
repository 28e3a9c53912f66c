import { orderBy } from "../../../core/lists";
import type { CalendarGroup, CalendarGroupType } from "../../../model/calendar";

/** Categories and countries stand in one list, in which an id alone may not tell them apart. */
export interface TypedGroup extends CalendarGroup {
  calendarType: CalendarGroupType;
}

export type GroupTest = (group: TypedGroup) => boolean;

/** In the order of their character codes, whatever the language. */
export const sortedAs = <Group extends CalendarGroup>(
  calendarType: CalendarGroupType,
  groups: readonly Group[],
) =>
  orderBy(
    groups.map((group) => ({ ...group, calendarType })),
    "value",
  );

export const idsOf = (calendarType: CalendarGroupType, groups: readonly TypedGroup[]) =>
  groups.filter((group) => group.calendarType === calendarType).map(({ id }) => id);

export interface GroupSearch {
  calendarType: CalendarGroupType;
  keyword: string;
}

export const NO_SEARCH: GroupSearch = { calendarType: "CATEGORY", keyword: "" };

/** Looks at the back end's names, not at their translations. */
export const searchGroups = <Group extends TypedGroup>(
  groups: readonly Group[],
  { calendarType, keyword }: GroupSearch,
) =>
  groups.filter(
    (group) =>
      group.calendarType === calendarType &&
      group.value?.toLowerCase().includes(keyword.toLowerCase()),
  );

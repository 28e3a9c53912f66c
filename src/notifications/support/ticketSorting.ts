import customParseFormat from "dayjs/plugin/customParseFormat";

import { retrieveDayLocale } from "../../core/language/language";
import { dateTime } from "../../core/time/dates";
import type { SupportTicket } from "../../model/support";

dateTime.extend(customParseFormat);

export const ESupportTicketSortOption = {
  CATEGORY: "CATEGORY",
  TYPE: "TYPE",
  STATUS: "STATUS",
  DATE: "DATE",
} as const;
export type ESupportTicketSortOption =
  (typeof ESupportTicketSortOption)[keyof typeof ESupportTicketSortOption];

export interface TicketSort {
  value: ESupportTicketSortOption;
  order: "asc" | "desc";
}

export const ticketSortingOptions = Object.values(ESupportTicketSortOption);

/** The direction follows from the option. */
export const sortOf = (value: ESupportTicketSortOption): TicketSort => ({
  value,
  order: value === ESupportTicketSortOption.DATE ? "desc" : "asc",
});

/** The back end writes months in the user's language or in English. */
const timeOf = (text: string) =>
  [retrieveDayLocale(), "en"]
    .map((locale) => dateTime(text, "DD MMM YYYY hh:mm A", locale))
    .find((moment) => moment.isValid())
    ?.valueOf();

const sortKeys: Record<
  ESupportTicketSortOption,
  (ticket: SupportTicket) => string | number | undefined
> = {
  CATEGORY: ({ category }) => category,
  TYPE: ({ type }) => type,
  STATUS: ({ status }) => status,
  DATE: ({ date }) => (date ? timeOf(date) : undefined),
};

/** By the back end's own texts, not their labels. What can't be read comes last in both directions. */
export function sortSupportTicketsBy(
  tickets: readonly SupportTicket[],
  { value, order }: TicketSort,
) {
  const direction = order === "desc" ? -1 : 1;
  return tickets
    .map((ticket) => ({ ticket, key: sortKeys[value](ticket) }))
    .sort(({ key: one }, { key: other }) =>
      one === undefined || other === undefined
        ? Number(one === undefined) - Number(other === undefined)
        : direction * (Number(one > other) - Number(one < other)),
    )
    .map(({ ticket }) => ticket);
}

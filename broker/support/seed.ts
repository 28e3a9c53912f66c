import type { Ticket } from "./tickets.ts";

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

export const TOPICS: ReadonlyMap<string, readonly string[]> = new Map([
  // Real desks have such blanks.
  ["Request", ["Close Account", "Account Opening Related", "IB to Wallet "]],
  ["Query", ["General Enquiry", "Others"]],
  ["Complain", ["Others"]],
  ["Feedback", ["General Enquiry", "Others"]],
]);

/** Number, type, category, status, age, and the remarks of one day after another. */
const rows: [number, string, string, string, number, string[]][] = [
  [70014, "Query", "General Enquiry", "Open", 3 * HOUR, ["When is the swap on gold charged?"]],
  [
    70011,
    "Request",
    "IB to Wallet",
    "Approved",
    6 * DAY,
    ["Please move my commission to my wallet.", "Approved and booked."],
  ],
  [
    70007,
    "Complain",
    "Others",
    "Closed",
    24 * DAY,
    [
      "My stop loss was filled below its price.",
      "The market opened with a gap; the order was filled at the first price.",
      "Closed at the client's request.",
    ],
  ],
  [
    70002,
    "Request",
    "Account Opening Related",
    "Rejected",
    63 * DAY,
    ["I would like to open a company account.", "A document is missing."],
  ],
];

/** Alex Morgan's. */
export const seededTickets = (now: number): Ticket[] =>
  rows.map(([serviceRequestId, type, category, status, age, remarks]) => ({
    serviceRequestId,
    userId: 1,
    type,
    category,
    status,
    created: now - age,
    activities: remarks.map((remark, index) => ({ time: now - age + index * DAY, remark })),
  }));

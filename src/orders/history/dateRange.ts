import { dateTime } from "../../core/time/dates";

/** Days by the device's clock. */
export interface HistoryDateRange {
  from: Date;
  to: Date;
}

/** The last month, up to the end of today. */
export const getDefaultHistoryDateRange = (): HistoryDateRange => ({
  from: dateTime().subtract(1, "month").startOf("day").toDate(),
  to: dateTime().endOf("day").toDate(),
});

/** Epoch milliseconds of whole seconds, whichever clock the broker trades by. */
export const convertDateRangeWithUtcOffset = ({ from, to }: HistoryDateRange) => ({
  epochFrom: dateTime(from).startOf("day").valueOf(),
  epochTo: dateTime(to).endOf("day").millisecond(0).valueOf(),
});

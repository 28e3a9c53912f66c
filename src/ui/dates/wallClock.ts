import { getUTCOffsetDateTime } from "../../core/time/dates";

/** Milliseconds that a clock at this offset (hours, or minutes beyond 16) is ahead of UTC. */
const aheadOfUTC = (utcOffset: number) => getUTCOffsetDateTime({ utcOffset }).utcOffset() * 60_000;

/**
 * What a clock reads at a moment (now, if none is given), written as if that clock stood at UTC. It's
 * the device's clock, or one at the given offset.
 */
export const toReading = (moment = new Date(), utcOffset?: number): Date =>
  utcOffset === undefined
    ? new Date(
        Date.UTC(
          moment.getFullYear(),
          moment.getMonth(),
          moment.getDate(),
          moment.getHours(),
          moment.getMinutes(),
          moment.getSeconds(),
          moment.getMilliseconds(),
        ),
      )
    : new Date(moment.getTime() + aheadOfUTC(utcOffset));

/** The moment at which that clock shows the reading. */
export const fromReading = (reading: Date, utcOffset?: number): Date =>
  utcOffset === undefined
    ? new Date(
        reading.getUTCFullYear(),
        reading.getUTCMonth(),
        reading.getUTCDate(),
        reading.getUTCHours(),
        reading.getUTCMinutes(),
        reading.getUTCSeconds(),
        reading.getUTCMilliseconds(),
      )
    : new Date(reading.getTime() - aheadOfUTC(utcOffset));

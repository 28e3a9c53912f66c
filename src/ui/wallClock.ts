import { getUTCOffsetDateTime } from "../core/dates";

/**
 * What a clock reads at a moment (now, if none is given), written as if that clock stood at UTC. It's
 * the device's clock, or one at the given offset: in hours, or in minutes beyond 16.
 */
export const toReading = (moment: Date | undefined, utcOffset?: number): Date => {
  const clock = getUTCOffsetDateTime({ input: moment, utcOffset });
  return new Date(
    Date.UTC(
      clock.year(),
      clock.month(),
      clock.date(),
      clock.hour(),
      clock.minute(),
      clock.second(),
      clock.millisecond(),
    ),
  );
};

/** The moment at which that clock shows the reading. */
export const fromReading = (reading: Date, utcOffset?: number): Date => {
  if (utcOffset !== undefined) {
    const minutes = getUTCOffsetDateTime({ input: reading, utcOffset }).utcOffset();
    return new Date(reading.getTime() - minutes * 60_000);
  }
  return new Date(
    reading.getUTCFullYear(),
    reading.getUTCMonth(),
    reading.getUTCDate(),
    reading.getUTCHours(),
    reading.getUTCMinutes(),
    reading.getUTCSeconds(),
    reading.getUTCMilliseconds(),
  );
};

/** A reading's day from its first second to its last. The milliseconds stay as they are. */
export const startOfReadingDay = (reading: Date) => {
  const start = new Date(reading);
  start.setUTCHours(0, 0, 0);
  return start;
};

export const endOfReadingDay = (reading: Date) => {
  const end = new Date(reading);
  end.setUTCHours(23, 59, 59);
  return end;
};

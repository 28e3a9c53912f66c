import dayjs from "dayjs";
import type { Dayjs, PluginFunc } from "dayjs";

declare module "dayjs" {
  interface Dayjs {
    /** The library's place for plug-ins, which it hands on to every date-time derived from this one. */
    $x: { offsetMinutes?: number };
  }
}

const MINUTE_MS = 60_000;

/**
 * The library keeps the reading of a clock at another offset as a time of the device, which goes wrong
 * around the device's changes to and from summer time. Here it's kept as a time of UTC, which has none.
 */
export function readingAtOffset(readingAsUTC: number, offsetMinutes: number): Dayjs {
  const moment = dayjs.utc(readingAsUTC);
  if (offsetMinutes !== 0) moment.$x.offsetMinutes = offsetMinutes;
  return moment;
}

/** Extend the library by it after its `utc` plug-in. */
export const fixedOffset: PluginFunc = (_option, { prototype }) => {
  const { valueOf, utcOffset, toDate, format } = prototype;
  Object.assign(prototype, {
    valueOf(this: Dayjs) {
      return valueOf.call(this) - (this.$x.offsetMinutes ?? 0) * MINUTE_MS;
    },
    utcOffset(this: Dayjs, ...change: [offset?: number | string, keepTime?: boolean]) {
      const { offsetMinutes } = this.$x;
      if (offsetMinutes === undefined) return Reflect.apply(utcOffset, this, change);
      const [offset, keepTime] = change;
      if (offset === undefined) return offsetMinutes;
      const here = keepTime ? dayjs(this.format("YYYY-MM-DDTHH:mm:ss.SSS")) : this.local();
      return here.utcOffset(offset, keepTime);
    },
    /** `startOf` and `endOf` ask with "s" for the reading, all others for the moment. */
    toDate(this: Dayjs, kind?: "s") {
      const isReading = kind === "s" && this.$x.offsetMinutes !== undefined;
      return isReading ? new Date(valueOf.call(this)) : Reflect.apply(toDate, this, [kind]);
    },
    format(this: Dayjs, template?: string) {
      const fallback = this.$x.offsetMinutes === undefined ? undefined : "YYYY-MM-DDTHH:mm:ssZ";
      return format.call(this, template ?? fallback);
    },
  });
};

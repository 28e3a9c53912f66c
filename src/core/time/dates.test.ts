import { inTimeZone } from "../../../scripts/jest/timeZone";
import {
  checkIsMoreThanOneDay,
  dateTime,
  formatDateByLanguage,
  getEndOfDayTimestamp,
  getSecondsSinceEpoch,
  getStartOfDayTimestamp,
  getTimezoneOffset,
  getUTCOffsetDateTime,
} from "./dates";

const reading = "YYYY-MM-DD HH:mm";

describe.each(["Asia/Singapore", "America/New_York", "Europe/Berlin"])(
  "on a device in %s",
  (zone) => {
    inTimeZone(zone);

    test.each([3, 180, 8, -5, 0, 5.5])(
      "a server at offset %s shows every moment of the year by its own clock",
      (utcOffset) => {
        const minutes = Math.abs(utcOffset) <= 16 ? utcOffset * 60 : utcOffset;
        const wrong: string[] = [];
        for (let hour = 0; hour < 366 * 24; hour += 1) {
          const moment = Date.UTC(2024, 0, 1, hour, 30);
          const there = new Date(moment + minutes * 60_000).toISOString().slice(0, 16);
          const shown = getUTCOffsetDateTime({ input: moment, utcOffset });
          if (shown.format("YYYY-MM-DDTHH:mm") !== there || shown.valueOf() !== moment) {
            wrong.push(there);
          }
        }
        // An hour that the device itself skips, once a year, can't be written.
        expect(wrong.length).toBeLessThanOrEqual(1);
      },
    );

    test("a time picked on the device can be meant as that time at the server", () => {
      const picked = dateTime("2024-03-01 10:00");
      const there = getUTCOffsetDateTime({ input: picked, utcOffset: 3, keepTime: true });
      expect(there.format(reading)).toBe("2024-03-01 10:00");
      expect(there.toISOString()).toBe("2024-03-01T07:00:00.000Z");

      const asDeviceTime = getUTCOffsetDateTime({
        input: picked,
        utcOffset: 3,
        keepTime: true,
        baseFromOffset: true,
      });
      expect(asDeviceTime.valueOf()).toBe(picked.valueOf());
    });

    test("a day begins and ends by the device's clock", () => {
      const moment = new Date(2024, 2, 1, 14, 25, 36, 789);
      expect(getStartOfDayTimestamp(moment)).toEqual(new Date(2024, 2, 1, 0, 0, 0, 789));
      expect(getEndOfDayTimestamp(moment)).toEqual(new Date(2024, 2, 1, 23, 59, 59, 789));
      expect(dateTime("2024-03-06").startOf("week").format("ddd D")).toBe("Mon 4");
    });
  },
);

describe.each([
  ["Asia/Singapore", "+08"],
  ["UTC", "-00"],
  ["America/Bogota", "-05"],
])("on a device in %s", (zone, offset) => {
  inTimeZone(zone);
  test(`the offset is written ${offset}`, () => expect(getTimezoneOffset()).toBe(offset));
});

test("the back end gets milliseconds at a whole second", () => {
  const moment = dateTime(1_709_287_200_456);
  expect(getSecondsSinceEpoch(moment)).toBe(1_709_287_200_000);
  expect(getSecondsSinceEpoch(moment, true)).toBe(1_709_287_200);
  expect(getSecondsSinceEpoch(undefined)).toBeUndefined();
});

test("a day has passed after 24 hours, not before", () => {
  const minutesAgo = (minutes: number) => dateTime().subtract(minutes, "minute");
  expect(checkIsMoreThanOneDay(minutesAgo(24 * 60 - 1))).toBe(false);
  expect(checkIsMoreThanOneDay(minutesAgo(24 * 60))).toBe(true);
  expect(checkIsMoreThanOneDay(minutesAgo(-48 * 60))).toBe(false);
});

test.each([
  ["MMM DD", "zh_CN", "MMMDD日"],
  ["DD MMM", "zh_TW", "MMMDD日"],
  ["dddd, YYYY MMM D - [GMT] ZZ", "zh_CN", "dddd, YYYY年MMMD日 - [GMT] ZZ"],
  ["DD/MM/YYYY", "zh_CN", "DD日/MM/YYYY年"],
  ["HH:mm", "zh_CN", "HH:mm"],
  ["DD MMM", "en_GB", "DD MMM"],
  ["DD MMM", undefined, "DD MMM"],
])("the date format %s in %s is %s", (template, language, expected) => {
  expect(formatDateByLanguage(template, language)).toBe(expected);
});

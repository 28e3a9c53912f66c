import { runInThisContext } from "node:vm";

/**
 * Puts the device into a time zone for the tests of this `describe`. Dates follow the settings of the
 * real process; the one that a test file sees is a copy.
 */
export function inTimeZone(zone: string) {
  const { env }: NodeJS.Process = runInThisContext("process");
  const before = env["TZ"];

  beforeAll(() => {
    env["TZ"] = zone;
  });
  afterAll(() => {
    if (before === undefined) delete env["TZ"];
    else env["TZ"] = before;
  });
}

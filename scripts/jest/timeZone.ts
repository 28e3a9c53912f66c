import { runInThisContext } from "node:vm";

/** Dates follow the settings of the real process; the one that a test file sees is a copy. */
const { env }: NodeJS.Process = runInThisContext("process");

function moveTo(zone: string | undefined) {
  if (zone === undefined) delete env["TZ"];
  else env["TZ"] = zone;
}

/** Puts the device into a time zone for the tests of this `describe`. Gives back how it travels on. */
export function inTimeZone(zone: string) {
  const before = env["TZ"];
  beforeAll(() => moveTo(zone));
  afterAll(() => moveTo(before));
  return moveTo;
}

import { companyService } from "../../core/company/company";
import { getSecondsSinceEpoch } from "../../core/time/dates";
import { EOrderExpiry } from "../../model/order";

/*
 * A form holds its expiration as a reading: the moment at which the device's own clock shows the date
 * and time that the trader sees. A chosen day is read from the server's clock, a chosen time from the
 * clock that trading follows.
 */

export const needsExpiration = (expiry?: EOrderExpiry) =>
  expiry === EOrderExpiry.SPECIFIED_DAY || expiry === EOrderExpiry.SPECIFIED_TIMESTAMP;

const onClockOf = (
  expiry: EOrderExpiry | undefined,
  options: { input?: number; keepTime?: boolean; baseFromOffset?: boolean },
) =>
  expiry === EOrderExpiry.SPECIFIED_DAY
    ? companyService.convertToDateTimeWithOffsetServerTime(options)
    : companyService.convertToDateTimeWithOffset(options);

/** What the expiry's clock shows now. */
export const currentReading = (expiry?: EOrderExpiry) =>
  onClockOf(expiry, { baseFromOffset: true });

/** The order ends with the minute that the trader sees, and not some seconds after it. */
export const wholeMinute = (reading: number) => Math.floor(reading / 60_000) * 60_000;

/** Where the pickers start when this kind of expiry is chosen. */
export function startingExpiration(expiry: EOrderExpiry) {
  if (!needsExpiration(expiry)) return undefined;
  const now = currentReading(expiry);
  return wholeMinute((expiry === EOrderExpiry.SPECIFIED_DAY ? now.startOf("day") : now).valueOf());
}

/** From an order's record into its form. */
export const expirationToReading = (expiry: EOrderExpiry | undefined, moment?: number) =>
  needsExpiration(expiry) && moment
    ? getSecondsSinceEpoch(onClockOf(expiry, { input: moment, baseFromOffset: true }))
    : undefined;

/** From a form into a request. */
export const readingToExpiration = (expiry: EOrderExpiry | undefined, reading?: number) =>
  needsExpiration(expiry) && reading
    ? Math.floor(onClockOf(expiry, { input: reading, keepTime: true }).valueOf() / 1000) * 1000
    : undefined;

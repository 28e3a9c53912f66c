import { type CompanyProfile, EMarketTimeManagementType } from "../../model/company";
import { t } from "../language/translation";
import { Service } from "../state/service";
import { dateTime, getUTCOffsetDateTime } from "./dates";
import type { DateTimeInput } from "./dates";

type ClockOptions = {
  input?: DateTimeInput;
  /** Keeps what the clock shows: a time picked on the device is meant as that time at the server. */
  keepTime?: boolean;
  /** Reads the result's clock as the device's own, so that its day begins and ends there. */
  baseFromOffset?: boolean;
};

/**
 * Trading follows the server's clock or the device's, as the broker's profile says. Offsets are
 * hours east of UTC.
 */
export abstract class CompanyClock<
  Context extends { company?: CompanyProfile },
> extends Service<Context> {
  getMarketTimeIsServer() {
    return this.context.company?.marketTimeManagement === EMarketTimeManagementType.SERVER;
  }

  getUserServerTimezoneOffset() {
    return this.context.company?.serverTimezone ?? undefined;
  }

  /** The offset that moments are shown at; nothing means the device's own. */
  getTimezoneOffset() {
    return this.getMarketTimeIsServer() ? this.getUserServerTimezoneOffset() : undefined;
  }

  /** The offset that a market day begins and ends at. */
  getMarketAdjustedTimezoneOffset() {
    return this.getTimezoneOffset() ?? dateTime().utcOffset() / 60;
  }

  /** "GMT+8", "GMT-3", "GMT0". */
  getServerTimezoneGMTString(inParentheses = false) {
    const offset: unknown = this.getUserServerTimezoneOffset();
    if (typeof offset !== "number") return "";
    const text = `GMT${offset > 0 ? "+" : ""}${offset}`;
    return inParentheses ? `(${text})` : text;
  }

  /** Which clock a date field follows. Days of an expiry always follow the server's. */
  getTimezoneDesc(isServerDay = false) {
    if (isServerDay) {
      return t("The date and time follows server’s timezone {{gmtString}}.", {
        gmtString: this.getServerTimezoneGMTString(true),
      });
    }
    return this.getMarketTimeIsServer()
      ? t("Date and time are based on server timezone.")
      : t("Date and time are based on device timezone.");
  }

  /** By the clock that trading follows. */
  convertToDateTimeWithOffset(options: ClockOptions) {
    return getUTCOffsetDateTime({ ...options, utcOffset: this.getTimezoneOffset() });
  }

  /** By the server's clock, whichever trading follows. */
  convertToDateTimeWithOffsetServerTime(options: ClockOptions) {
    return getUTCOffsetDateTime({ ...options, utcOffset: this.getUserServerTimezoneOffset() });
  }
}

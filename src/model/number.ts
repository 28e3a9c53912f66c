import { BigNumber } from "bignumber.js";

/*
 * How every figure of the app is written, whatever the device's language: "," between thousands,
 * "." before decimals, ties rounded away from zero, and never an exponent.
 */
BigNumber.config({
  ROUNDING_MODE: BigNumber.ROUND_HALF_UP,
  DECIMAL_PLACES: 20,
  EXPONENTIAL_AT: 1e9,
  // Fields pass on what is being typed: "" and "." are NaN, not a crash.
  STRICT: false,
  FORMAT: {
    prefix: "",
    decimalSeparator: ".",
    groupSeparator: ",",
    groupSize: 3,
    secondaryGroupSize: 0,
    fractionGroupSeparator: " ",
    fractionGroupSize: 0,
    suffix: "",
  },
});

export { BigNumber };

/** Shown where there is no figure: never 0, and never yesterday's. */
const NO_FIGURE = "--";

/** In all of these a number is a finite one of the numeric type: the text "1.5" is none. */
const isNumber = (value: unknown): value is number => Number.isFinite(value);

export const numberOrDefault = (value: unknown, fallback = 0) =>
  isNumber(value) ? value : fallback;

export const numberAsBigNumberOrUndefined = (value: unknown) =>
  isNumber(value) ? new BigNumber(value) : undefined;

/** Small numbers are written out: 1e-7 is "0.0000001". */
const plainText = (value: number | string) =>
  typeof value === "number" ? new BigNumber(value).toFixed() : value;

/** How many decimals a value is written with; none is absent, not 0. */
export const getDecimalsFromValue = (value: number | string) =>
  /^\d*\.(\d+)/.exec(plainText(value))?.[1]?.length;

/** "1,234.50" for 1234.5 and 2 places. Whatever isn't a number counts as 0. */
export const kSeparator = (value: unknown, places?: number) =>
  new BigNumber(numberOrDefault(value)).toFormat(numberOrDefault(places, 1));

export const priceForDisplay = (price: number | null | undefined, places?: number) =>
  price ? kSeparator(price, places) : NO_FIGURE;

/** Keeps the decimals that the value came with, also the last zeros of a text. */
export const kSeparatorForNumberOrDecimals = (value: number | string) => {
  const figure = new BigNumber(value);
  const places = getDecimalsFromValue(value);
  return places === undefined ? figure.toFormat() : figure.toFormat(places);
};

/** Without `decimals` every decimal that the value has. */
export const formatToDecimals = ({ value, decimals }: { value: unknown; decimals?: number }) => {
  const figure = new BigNumber(numberOrDefault(value));
  return decimals === undefined ? figure.toFormat() : figure.toFormat(decimals);
};

export function formatDecimal(value: number | string, places?: number): string;
export function formatDecimal(value?: number | string, places?: number): string | undefined;
export function formatDecimal(value?: number | string, places = 2) {
  if (value === undefined) return undefined;
  const figure = new BigNumber(value);
  if (figure.isNaN()) throw new Error(`${value} is not a number!`);
  return figure.toFormat(places);
}

/** Groups the digits of a text and leaves its decimals as they are. */
export function formatNumberWithThousandSeparator(text: string) {
  if (!text || text.includes(",")) return text;
  const [, sign = "", digits = "", decimals = ""] = /^(?:\+|(-))?0*(\d*)(\.\d+)?/.exec(text) ?? [];
  return sign + (digits || "0").replace(/\B(?=(\d{3})+$)/g, ",") + decimals;
}

export const removeThousandSeparator = (text: string) => text.replaceAll(",", "");

/** Cuts, never rounds; without `places` not at all. */
export const trimToDecimal = (value: unknown, places?: number) => {
  const figure = numberAsBigNumberOrUndefined(value);
  const cut = places === undefined ? figure : figure?.decimalPlaces(places, BigNumber.ROUND_DOWN);
  return cut?.toNumber();
};

/** The decimal places of a step: 2 for 0.01, 0 for a whole or missing one. */
export const decimals = (value?: number) =>
  numberAsBigNumberOrUndefined(value)?.decimalPlaces() ?? 0;

/** "1250.5" for "1,250.500"; empty for what isn't a number. */
export function trimTrailingZero(text = "") {
  const figure = new BigNumber(removeThousandSeparator(text));
  return figure.isFinite() ? figure.toFixed() : "";
}

import { kSeparatorForNumberOrDecimals } from "../model/number";
import { getNumberText, NO_FIGURE } from "../ui/text/numberText";

/* How the figures of an order are written. One that is missing reads "--". */

/** With the decimals that it has; 0 is a volume too. */
export const finiteVolumeText = (volume?: number) =>
  volume !== undefined && Number.isFinite(volume)
    ? kSeparatorForNumberOrDecimals(volume)
    : NO_FIGURE;

export const volumeText = (volume?: number) => finiteVolumeText(volume || undefined);

/** "1.5 / 0.5": what was ordered, and what of it was filled. */
export const filledVolumeText = (ordered?: number, filled?: number) =>
  `${finiteVolumeText(ordered)} / ${finiteVolumeText(filled)}`;

/** A price of 0 is one that wasn't set. */
export const priceText = (value: number | undefined, decimals: number | undefined) =>
  getNumberText({ value, decimals, dashWhenEmpty: true, showNumericSymbol: true }).text;

export const moneyText = (amount?: number) => priceText(amount, 2);

export const textOrDash = (value?: string | number) => (value ? String(value) : NO_FIGURE);

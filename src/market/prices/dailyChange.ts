import { calculatePriceDifference } from "../../model/symbol";
import { getNumberText } from "../../ui/text/numberText";

/** Percent since the day's opening. Nothing while one of the two prices is missing. */
export const dailyChange = (open?: number | null, bid?: number) =>
  open == null || bid === undefined
    ? undefined
    : calculatePriceDifference({ openPrice: open, currentPrice: bid }).percentageDifference;

/** "+0.23%", or "--" */
export const dailyChangeText = (open?: number | null, bid?: number) =>
  getNumberText({
    value: dailyChange(open, bid),
    showNumericSymbol: true,
    showPlusIfProfit: true,
    showPercentageSymbol: true,
  }).text;

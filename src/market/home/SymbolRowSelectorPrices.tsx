import { memo } from "react";

import { calculatePriceDifference } from "../../model/symbol";
import type { SymbolListItem } from "../../model/symbol";
import { getNumberText } from "../../ui/numberText";
import { useQuoteValue } from "../quotes";
import type { LiveQuote } from "../quotes";
import { SymbolRowPriceText, type PriceTone } from "./SymbolRowPriceText";

interface SymbolRowSelectorPricesProps {
  symbol: SymbolListItem;
  /** Last price and the day's change, in place of both sides and their spread. */
  simple?: boolean;
  /** No for a screen that isn't shown: its rows don't listen. */
  focused: boolean;
}

/** The live end of a row. A new price renders the texts that it changes and nothing else. */
export const SymbolRowSelectorPrices = memo(function SymbolRowSelectorPrices({
  symbol: { symbol, decimal, open },
  simple = false,
  focused,
}: SymbolRowSelectorPricesProps) {
  const price = { symbol, decimals: decimal, focused };
  if (simple) {
    return (
      <>
        <Price {...price} figure="liveSell" />
        <DailyChange symbol={symbol} open={open} focused={focused} />
      </>
    );
  }
  return (
    <>
      <Price {...price} figure="liveSell" tone="red" />
      <Price {...price} figure="liveBuy" tone="green" />
      <Price {...price} figure="liveSpread" />
    </>
  );
});

interface PriceProps {
  symbol: string;
  decimals?: number;
  figure: "liveSell" | "liveBuy" | "liveSpread";
  tone?: PriceTone;
  focused: boolean;
}

const isOutdated = (quote: LiveQuote) => quote.isOutdated;

function Price({ symbol, decimals, figure, tone, focused }: PriceProps) {
  const text = useQuoteValue(
    symbol,
    (quote) => getNumberText({ value: quote[figure], decimals }).text,
    focused,
  );
  const outdated = useQuoteValue(symbol, isOutdated, focused);
  return <SymbolRowPriceText tone={outdated ? "outdated" : tone}>{text}</SymbolRowPriceText>;
}

interface DailyChangeProps {
  symbol: string;
  open?: number | null;
  focused: boolean;
}

function DailyChange({ symbol, open, focused }: DailyChangeProps) {
  const text = useQuoteValue(symbol, ({ liveSell }) => dailyChangeText(open, liveSell), focused);
  const outdated = useQuoteValue(symbol, isOutdated, focused);
  return (
    <SymbolRowPriceText tone={outdated ? "outdated" : toneOf(text)}>{text}</SymbolRowPriceText>
  );
}

/** "+0.23%" since the day's opening, "--" while one of the two prices is missing. */
export function dailyChangeText(open?: number | null, bid?: number) {
  const value =
    open == null || bid === undefined
      ? undefined
      : calculatePriceDifference({ openPrice: open, currentPrice: bid }).percentageDifference;
  return getNumberText({
    value,
    showNumericSymbol: true,
    showPlusIfProfit: true,
    showPercentageSymbol: true,
  }).text;
}

function toneOf(change: string): PriceTone {
  if (change.startsWith("+")) return "green";
  return change.endsWith("%") ? "red" : "plain";
}

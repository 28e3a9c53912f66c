import { memo } from "react";

import type { SymbolListItem } from "../../model/symbol";
import { getNumberText } from "../../ui/numberText";
import { useQuoteValue } from "../quotes";
import type { LiveQuote } from "../quotes";
import { dailyChangeText } from "./dailyChange";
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
      <Price {...price} room={7} figure="liveSell" tone="red" />
      <Price {...price} room={7} figure="liveBuy" tone="green" />
      <Price {...price} room={7} figure="liveSpread" />
    </>
  );
});

interface PriceProps {
  symbol: string;
  decimals?: number;
  figure: "liveSell" | "liveBuy" | "liveSpread";
  tone?: PriceTone;
  room?: number;
  focused: boolean;
}

const isOutdated = (quote: LiveQuote) => quote.isOutdated;

function Price({ symbol, decimals, figure, tone, room, focused }: PriceProps) {
  const text = useQuoteValue(
    symbol,
    (quote) => getNumberText({ value: quote[figure], decimals }).text,
    focused,
  );
  const outdated = useQuoteValue(symbol, isOutdated, focused);
  return (
    <SymbolRowPriceText tone={outdated ? "outdated" : tone} room={room}>
      {text}
    </SymbolRowPriceText>
  );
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

function toneOf(change: string): PriceTone {
  if (change.startsWith("+")) return "green";
  return change.endsWith("%") ? "red" : "plain";
}

import { useEffect, useState, useSyncExternalStore } from "react";

import { pricesOf, spreadOf } from "./priceStore";
import type { LiveQuote } from "./priceStore";

export type { LiveQuote };

/** Prices that a caller knows of a symbol from elsewhere, such as an order's record. */
export interface GivenPrices {
  buy?: number | null;
  sell?: number | null;
  low?: number | null;
  high?: number | null;
}

const listenToNothing = () => () => {};

/**
 * What `select` makes of a symbol's newest prices: a text, a figure or a flag. Renders again only when
 * that changes, so put it into the smallest component that shows it. Screens without focus pass
 * `enabled` false, and get no prices.
 */
export function useQuoteValue<Value extends string | number | boolean | undefined>(
  symbol: string,
  select: (quote: LiveQuote) => Value,
  enabled = true,
): Value {
  const { subscribe, getQuote } = pricesOf(symbol);
  return useSyncExternalStore(enabled ? subscribe : listenToNothing, () => select(getQuote()));
}

/** Has a symbol's prices come without showing them: whatever shows one next begins with the newest. */
export function useKeepQuoteLive(symbol: string, enabled: boolean) {
  const { subscribe } = pricesOf(symbol);
  useEffect(() => (enabled ? subscribe(() => {}) : undefined), [subscribe, enabled]);
}

const isSame = (one: GivenPrices, other: GivenPrices) =>
  Object.is(one.buy, other.buy) &&
  Object.is(one.sell, other.sell) &&
  Object.is(one.low, other.low) &&
  Object.is(one.high, other.high);

/**
 * A symbol's live quote, beginning with the prices that the caller knows. These count until a live one
 * comes or a reply brings others, and again when they change during a pause: then they were read anew.
 */
export function useSymbolTopic(symbol: string, given: GivenPrices, enabled = true): LiveQuote {
  const prices = pricesOf(symbol);
  const quote = useSyncExternalStore(enabled ? prices.subscribe : listenToNothing, prices.getQuote);
  // The given prices, and what the store had when they came.
  const [start, setStart] = useState({ symbol, given, quote, isReplaced: quote.isLive });
  const isSameStart = start.symbol === symbol && isSame(start.given, given);
  const hasMoved = quote.liveBuy !== start.quote.liveBuy || quote.liveSell !== start.quote.liveSell;
  const isNewer = quote.isLive || (isSameStart && (start.isReplaced || hasMoved));
  if (!isSameStart || isNewer !== start.isReplaced) {
    setStart({ symbol, given, quote, isReplaced: isNewer });
  }

  const { buy, sell, low, high } = given;
  return {
    liveBuy: (isNewer ? quote.liveBuy : undefined) ?? buy ?? undefined,
    liveSell: (isNewer ? quote.liveSell : undefined) ?? sell ?? undefined,
    liveLow: (isNewer ? quote.liveLow : undefined) ?? low ?? undefined,
    liveHigh: (isNewer ? quote.liveHigh : undefined) ?? high ?? undefined,
    liveSpread: (isNewer ? quote.liveSpread : undefined) ?? spreadOf(buy, sell),
    isOutdated: quote.isOutdated,
  };
}

import { useState, useSyncExternalStore } from "react";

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

const isSame = (one: GivenPrices | undefined, other: GivenPrices) =>
  one !== undefined &&
  Object.is(one.buy, other.buy) &&
  Object.is(one.sell, other.sell) &&
  Object.is(one.low, other.low) &&
  Object.is(one.high, other.high);

/**
 * A symbol's live quote, beginning with the prices that the caller knows. These count until the first
 * live one, and again when they change before the first one after a pause: then they were read anew.
 */
export function useSymbolTopic(symbol: string, given: GivenPrices, enabled = true): LiveQuote {
  const prices = pricesOf(symbol);
  const quote = useSyncExternalStore(enabled ? prices.subscribe : listenToNothing, prices.getQuote);
  // The given prices that a live one has replaced.
  const [replaced, setReplaced] = useState<{ symbol: string; given: GivenPrices }>();
  const wasReplaced = replaced?.symbol === symbol && isSame(replaced.given, given);
  if (quote.isLive && !wasReplaced) setReplaced({ symbol, given });

  const isNewer = quote.isLive || wasReplaced;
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

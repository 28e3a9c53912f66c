import { BigNumber } from "../../src/model/number.ts";
import { ESwapType } from "../../src/model/symbol.ts";
import { serverWeekday, startOfServerDay } from "../clock.ts";
import type { MarketSymbol } from "../market/symbols.ts";
import { priceFrom, sumOf, toCents } from "./money.ts";

const DAY = 24 * 3_600_000;
const FRIDAY = 5;

export type SwapTerms = Pick<
  MarketSymbol,
  "decimal" | "contractSize" | "swapType" | "swapLong" | "swapShort" | "swapRollover3days"
>;

interface Held {
  isBuy: boolean;
  lots: BigNumber;
  /** The current price in points. */
  price: number;
  /** Quote currency to account currency. */
  rate: BigNumber;
}

/** What one night adds to a position. */
export function swapForNight(terms: SwapTerms, { isBuy, lots, price, rate }: Held): BigNumber {
  const figure = new BigNumber(isBuy ? terms.swapLong : terms.swapShort).times(lots).times(rate);
  switch (terms.swapType) {
    case ESwapType.SWAP_DISABLED:
      return new BigNumber(0);
    case ESwapType.SWAP_BY_POINTS:
      return toCents(figure.times(priceFrom(1, terms.decimal)).times(terms.contractSize));
    case ESwapType.SWAP_BY_INTEREST_CURRENT: {
      const value = priceFrom(price, terms.decimal).times(terms.contractSize);
      return toCents(figure.times(value).div(100).div(360));
    }
    default:
      return toCents(figure);
  }
}

/** How often the midnight that ends this server day counts: the weekend comes on the triple day. */
export function nightsOfDay(terms: SwapTerms, midnight: number): 0 | 1 | 3 {
  const weekday = serverWeekday(midnight);
  if (weekday > FRIDAY) return 0;
  return weekday === terms.swapRollover3days ? 3 : 1;
}

/** All nights that a position has been open. */
export function swapBetween(terms: SwapTerms, held: Held, from: number, to: number): BigNumber {
  const nights: BigNumber[] = [];
  for (let midnight = startOfServerDay(from); midnight + DAY <= to; midnight += DAY) {
    nights.push(swapForNight(terms, held).times(nightsOfDay(terms, midnight)));
  }
  return sumOf(nights);
}

import { BigNumber } from "../../src/model/number.ts";

/** Which symbol gives a currency's price in dollars, or the dollar's in that currency. */
const dollarPairs: Readonly<Record<string, { symbol: string; dollarFirst: boolean }>> = {
  EUR: { symbol: "EURUSD", dollarFirst: false },
  GBP: { symbol: "GBPUSD", dollarFirst: false },
  AUD: { symbol: "AUDUSD", dollarFirst: false },
  NZD: { symbol: "NZDUSD", dollarFirst: false },
  JPY: { symbol: "USDJPY", dollarFirst: true },
  CAD: { symbol: "USDCAD", dollarFirst: true },
  CHF: { symbol: "USDCHF", dollarFirst: true },
  SGD: { symbol: "USDSGD", dollarFirst: true },
};

/** Units of a currency for one dollar, where no symbol trades it. */
const pegs: Readonly<Record<string, number>> = { USD: 1, HKD: 7.8, THB: 36 };

/** Dollars for one unit of a currency, from the mid prices that `mid` gives. */
export function inDollars(currency: string, mid: (symbol: string) => BigNumber): BigNumber {
  const pair = dollarPairs[currency];
  if (!pair) return new BigNumber(1).div(pegs[currency] ?? 1);
  return pair.dollarFirst ? new BigNumber(1).div(mid(pair.symbol)) : mid(pair.symbol);
}

export const dollarPairOf = (currency: string) => dollarPairs[currency];

import { z } from "zod";

import { EChartPeriod, getInteractablePeriods } from "../../src/model/chart.ts";
import { queryNumber } from "../fields.ts";
import { badRequest, refusal } from "../refusal.ts";
import type { Route } from "../routes.ts";
import type { Backend } from "../world.ts";
import type { PriceHistory, TimedBar } from "./history.ts";
import type { Prices } from "./prices.ts";
import { priceOf } from "./records.ts";
import type { MarketSymbol } from "./symbols.ts";

const which = z.object({ symbol: z.string().min(1), period: z.enum(EChartPeriod) });

const rawBar = (bar: TimedBar, decimal: number) => ({
  chartTime: bar.time,
  ask: priceOf(bar.ask, decimal),
  open: priceOf(bar.open, decimal),
  close: priceOf(bar.close, decimal),
  high: priceOf(bar.high, decimal),
  low: priceOf(bar.low, decimal),
});

export function barRoutes(
  symbols: ReadonlyMap<string, MarketSymbol>,
  prices: Prices,
  history: PriceHistory,
  now: () => number,
  backend: Backend,
): Route[] {
  const checked = (asked: z.infer<typeof which>) => {
    if (!getInteractablePeriods(backend).includes(asked.period)) {
      throw badRequest("period is not valid");
    }
    const symbol = symbols.get(asked.symbol);
    if (!symbol) throw refusal("A_1001");
    return { symbol, period: asked.period };
  };

  return [
    {
      method: "GET",
      path: "/api/chart/v4/candlestick",
      access: "account",
      answer: ({ query }) => {
        const asked = query(which.extend({ from: queryNumber, to: queryNumber }));
        if (asked.from > asked.to) throw badRequest("from must not be after to");
        const { symbol, period } = checked(asked);
        return history
          .bars(symbol, period, asked.from, asked.to)
          .map((bar) => rawBar(bar, symbol.decimal));
      },
    },
    {
      method: "GET",
      path: "/api/chart/v2/candlestick/latest",
      access: "account",
      answer: ({ query }) => {
        const asked = query(which.extend({ to: queryNumber }));
        const { symbol, period } = checked(asked);
        const bar = history.latest(symbol, period, asked.to);
        return bar && rawBar(bar, symbol.decimal);
      },
    },
    {
      method: "GET",
      path: "/api/chart/v2/price/latest",
      access: "account",
      answer: ({ query }) => {
        const { symbol } = checked(query(which));
        const quote = prices.quote(symbol);
        return (
          quote && {
            symbol: symbol.symbol,
            ask: priceOf(quote.ask, symbol.decimal),
            bid: priceOf(quote.bid, symbol.decimal),
            time: now(),
          }
        );
      },
    },
  ];
}

import { dayFiguresOutdated } from "../../realtime/events";
import { pricesOf, receivePrice } from "./priceStore";

const HOUR = 3_600_000;

test("a day's first prices are told of once for all symbols that begin it together", () => {
  jest.useFakeTimers();
  const started = jest.fn();
  dayFiguresOutdated.subscribe(started);
  const tick = (symbols: string[], T: number) => {
    for (const S of symbols) receivePrice({ M: "LIVE", D: { S, T, A: 2, B: 1 } });
    jest.advanceTimersByTime(10_000);
    return started.mock.calls.length;
  };
  const noon = new Date(2030, 0, 7, 12).getTime();
  const symbols = ["BTCUSD", "ETHUSD", "AAPL"];
  const stops = symbols.map((symbol) => pricesOf(symbol).subscribe(() => {}));
  expect(tick(symbols, noon)).toBe(0);
  expect(tick(symbols, noon + 11 * HOUR)).toBe(0);
  expect(tick(["BTCUSD", "ETHUSD"], noon + 13 * HOUR)).toBe(1);
  expect(tick(["BTCUSD", "ETHUSD"], noon + 14 * HOUR)).toBe(1);
  // Until its market opens, its opening price is yesterday's.
  expect(tick(symbols, noon + 24 * HOUR)).toBe(2);
  for (const stop of stops) stop();
});

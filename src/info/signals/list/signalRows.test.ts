import type { Signal } from "../../../model/signal";
import { filterSignalsByKeyword, isNearLockedSignals } from "./signalRows";

const signal = (fields: Partial<Signal>): Signal => ({
  uniqueId: "S1:EURUSD",
  id: "S1",
  symbol: "EURUSD",
  type: "FOREX",
  watch: false,
  symbolStatus: "TRADING",
  isDisplay: true,
  status: 9,
  confidence: 50,
  publishedDate: 1,
  ...fields,
});

test.each([
  ["eur usd", ["EURUSD"]],
  ["us dollar", ["XAUUSD"]],
  [" ", ["EURUSD", "XAUUSD"]],
  ["undefined", []],
])("a search for %j finds %j", (keyword, found) => {
  const signals = [signal({}), signal({ symbol: "XAUUSD", description: "Gold vs US Dollar" })];
  expect(filterSignalsByKeyword(keyword, signals).map(({ symbol }) => symbol)).toEqual(found);
});

test.each([
  [4, 0, true],
  [20, 13, false],
  [20, 14, true],
])(
  "with %i unlocked rows, of which %i are scrolled past, `ExpressInterest` is shown: %j",
  (open, past, shows) => {
    const signals = Array.from({ length: 30 }, (_, row) => signal({ isDisplay: row < open }));
    expect(isNearLockedSignals(signals, past)).toBe(shows);
  },
);

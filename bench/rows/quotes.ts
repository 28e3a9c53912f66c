import type { SymbolMessage } from "../../src/model/topic";
import { symbols } from "./market";

/** The yardsticks' own prices: the last one counts, and who listens hears of each. */
const bids = new Map<string, number>();
const listeners = new Map<string, Set<() => void>>();

export const bidOf = (symbol: string) => bids.get(symbol) ?? 0;

export function startOver() {
  for (const { symbol, bid } of symbols) bids.set(symbol, bid ?? 0);
}

export function takeBid({ D: tick }: SymbolMessage) {
  if (tick?.B == null) return;
  bids.set(tick.S, tick.B);
  for (const listener of listeners.get(tick.S) ?? []) listener();
}

export function listen(symbol: string, listener: () => void) {
  const known = listeners.get(symbol) ?? new Set();
  listeners.set(symbol, known.add(listener));
  return () => void known.delete(listener);
}

export const bidText = (bid: number, decimals: number) => bid.toFixed(decimals);

export function changeText(bid: number, open: number) {
  const change = ((bid - open) / open) * 100;
  return `${change < 0 ? "" : "+"}${change.toFixed(2)}%`;
}

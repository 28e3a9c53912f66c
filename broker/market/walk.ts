import { createRandom } from "../random.ts";
import type { Random } from "../random.ts";
import type { Movement } from "./symbols.ts";

/*
 * Prices move as a random walk that is pulled back to where it started. All of it is counted in
 * points; mid prices have fractions, quotes are whole.
 */

export interface Quote {
  bid: number;
  ask: number;
}

/** How strongly each tick pulls back to the start price. */
const PULL = 0.00003;
/** Prices never wander further from the start by themselves. */
const REACH = 0.03;

/** The next mid price of a live symbol. */
export function nextMid(mid: number, start: number, step: number, random: Random): number {
  const moved = mid + step * random.normal() + PULL * (start - mid);
  // A price that control has set further out stays there until it comes back by itself.
  const reach = Math.max(start * REACH, Math.abs(mid - start));
  return Math.min(start + reach, Math.max(start - reach, moved));
}

/** Half a spread below and above, halves rounded up, and at least one point apart. */
export function quoteAround(mid: number, spread: number): Quote {
  const bid = Math.round(mid - spread / 2);
  return { bid, ask: Math.max(bid + 1, Math.round(mid + spread / 2)) };
}

/** Past prices come in steps of five seconds. */
export const STEP = 5000;
export const STEPS_A_MINUTE = 12;
export const STEPS_A_DAY = 1440 * STEPS_A_MINUTE;

/** A year of bars takes millions of steps, so normal numbers are drawn from a table. */
const normals = (() => {
  const random = createRandom("normals");
  const drawn = Float64Array.from({ length: 8192 }, () => random.normal());
  const mean = drawn.reduce((sum, value) => sum + value, 0) / drawn.length;
  return drawn.map((value) => value - mean);
})();

/**
 * Walks from `start` to `end`, both mid prices, writing each step into `path` from index `from` up
 * to `to`; the last one is exactly `end`.
 */
export function walkBetween(
  path: Float64Array,
  { from, to, start, end }: { from: number; to: number; start: number; end: number },
  movement: Movement,
  random: Random,
): void {
  const ticks = (movement.ticksPerSecond * STEP) / 1000;
  const size = movement.step * Math.sqrt(ticks);
  const kept = 1 - PULL * ticks;
  let state = random.whole(1, 2 ** 31);
  let away = 0;
  for (let index = from; index < to; index++) {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    away = away * kept + size * (normals[state & 8191] ?? 0);
    path[index] = away;
  }
  // Straightened so that neighbouring days, made apart, meet.
  const drift = (end - start - away) / (to - from);
  for (let index = from; index < to; index++) {
    path[index] = start + (path[index] ?? 0) + drift * (index - from + 1);
  }
}

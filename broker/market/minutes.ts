import type { Quote } from "./walk.ts";

/** One bar in whole points: bids, and the last ask. */
export interface Bar {
  open: number;
  high: number;
  low: number;
  close: number;
  ask: number;
}

/** Adds a later bar to an earlier one. */
export const joinBars = (earlier: Bar | undefined, later: Bar): Bar =>
  earlier
    ? {
        open: earlier.open,
        high: Math.max(earlier.high, later.high),
        low: Math.min(earlier.low, later.low),
        close: later.close,
        ask: later.ask,
      }
    : later;

export const barOf = ({ bid, ask }: Quote): Bar => ({
  open: bid,
  high: bid,
  low: bid,
  close: bid,
  ask,
});

const FIELDS = 5;

/** The minute bars of one server day. Small, since a chart of months needs hundreds of them. */
export class DayOfMinutes {
  /** Open, high, low, close, ask of each minute; all 0 where no price came. */
  private readonly figures = new Int32Array(1440 * FIELDS);

  at(minute: number): Bar | undefined {
    const index = minute * FIELDS;
    const open = this.figures[index];
    if (!open) return undefined;
    return {
      open,
      high: this.figures[index + 1] ?? 0,
      low: this.figures[index + 2] ?? 0,
      close: this.figures[index + 3] ?? 0,
      ask: this.figures[index + 4] ?? 0,
    };
  }

  /** Adds what came later to the minute. */
  add(minute: number, later: Bar): void {
    const { open, high, low, close, ask } = joinBars(this.at(minute), later);
    this.figures.set([open, high, low, close, ask], minute * FIELDS);
  }

  /** The minutes from `from` up to `to` as one bar. */
  sum(from: number, to: number): Bar | undefined {
    let sum: Bar | undefined;
    for (let minute = from; minute < to; minute++) {
      const bar = this.at(minute);
      if (bar) sum = joinBars(sum, bar);
    }
    return sum;
  }
}

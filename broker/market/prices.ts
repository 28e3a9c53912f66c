import { BigNumber } from "../../src/model/number.ts";
import { startOfServerDay } from "../clock.ts";
import type { Random } from "../random.ts";
import { inDollars } from "./currencies.ts";
import type { PriceHistory } from "./history.ts";
import type { TradingHours } from "./hours.ts";
import { barOf } from "./minutes.ts";
import type { PastWalk } from "./past.ts";
import type { MarketSymbol } from "./symbols.ts";
import { nextMid, quoteAround } from "./walk.ts";
import type { Quote } from "./walk.ts";

/** No symbol ticks faster by itself. */
const SHORTEST_WAIT = 250;

/** Bids of the server day, in points. */
export interface DayRange {
  midnight: number;
  open: number;
  low: number;
  high: number;
}

interface State {
  symbol: MarketSymbol;
  random: Random;
  mid: number;
  /** How far control has moved a cross from what its pairs say. */
  aside: number;
  quote: Quote;
  day: DayRange | undefined;
  nextTick: number;
}

type TickListener = (symbol: MarketSymbol, quote: Quote, day: DayRange) => void;

/** The current prices: the one place that lists, orders, profits and bars read them from. */
export class Prices {
  private readonly states = new Map<string, State>();
  private readonly listeners: TickListener[] = [];
  private readonly symbols: ReadonlyMap<string, MarketSymbol>;
  private readonly hours: TradingHours;
  private readonly past: PastWalk;
  private readonly history: PriceHistory;
  private readonly random: Random;
  private readonly now: () => number;

  constructor(
    symbols: ReadonlyMap<string, MarketSymbol>,
    hours: TradingHours,
    past: PastWalk,
    history: PriceHistory,
    random: Random,
    now: () => number,
  ) {
    this.symbols = symbols;
    this.hours = hours;
    this.past = past;
    this.history = history;
    this.random = random;
    this.now = now;
    for (const symbol of symbols.values()) {
      const { start, cross, spread } = symbol.movement;
      if (start === undefined && !cross) continue;
      const mid = past.midOf(symbol, (leg) => leg.movement.start ?? 0);
      this.enter(symbol, mid, quoteAround(mid, spread));
    }
  }

  /** Undefined while no price has come. */
  quote(symbol: MarketSymbol): Quote | undefined {
    return this.states.get(symbol.symbol)?.quote;
  }

  day(symbol: MarketSymbol): DayRange | undefined {
    const state = this.states.get(symbol.symbol);
    return state && this.dayOf(state);
  }

  /**
   * What one unit of `from` is worth in `to`, at current mid prices. It has the digits that a JSON
   * number keeps, so a client that multiplies by it comes to the broker's own figure.
   */
  rate(from: string, to: string): BigNumber {
    if (from === to) return new BigNumber(1);
    return inDollars(from, this.mid).div(inDollars(to, this.mid)).precision(15);
  }

  onTick(listener: TickListener): void {
    this.listeners.push(listener);
  }

  /** Moves every symbol whose next tick is due. */
  advance(): void {
    const now = this.now();
    for (const state of this.states.values()) {
      if (now < state.nextTick || state.symbol.still) continue;
      const average = 1000 / state.symbol.movement.ticksPerSecond;
      const due = state.nextTick === 0 ? now : state.nextTick;
      const wait = average * this.random.between(0.5, 1.5);
      state.nextTick = Math.max(now + SHORTEST_WAIT, due + wait);
      if (this.hours.isOpen(state.symbol, now) && this.move(state)) this.announce(state);
    }
  }

  /** One more price at once, out of turn. */
  tick(symbol: MarketSymbol): void {
    const state = this.states.get(symbol.symbol);
    if (!state) return;
    this.move(state);
    this.announce(state);
  }

  /** Sets a price from outside; the walk goes on from there. */
  set(symbol: MarketSymbol, quote: Quote): void {
    const mid = (quote.bid + quote.ask) / 2;
    const state = this.states.get(symbol.symbol) ?? this.enter(symbol, mid, quote);
    if (symbol.movement.cross) state.aside = mid - this.crossMid(symbol);
    state.mid = mid;
    state.quote = quote;
    this.announce(state);
  }

  /** The clock is moved on. Prices stay where they are, and the time between gets its bars. */
  passOver(from: number, to: number): void {
    const mids = new Map([...this.states].map(([name, { mid }]) => [name, mid]));
    this.history.fill(
      { from, to, midOf: (symbol) => mids.get(symbol.symbol) ?? 0 },
      this.symbols.values(),
    );
    for (const state of this.states.values()) {
      state.day = undefined;
      state.nextTick = 0;
    }
  }

  private enter(symbol: MarketSymbol, mid: number, quote: Quote): State {
    const state: State = {
      symbol,
      random: this.random.fork(symbol.symbol),
      mid,
      aside: 0,
      quote,
      day: undefined,
      nextTick: 0,
    };
    this.states.set(symbol.symbol, state);
    return state;
  }

  /** False if neither side has changed. */
  private move(state: State): boolean {
    const { symbol, random, quote } = state;
    const { start, step, spread } = symbol.movement;
    state.mid = symbol.movement.cross
      ? this.crossMid(symbol) + state.aside
      : nextMid(state.mid, start ?? state.mid, step, random);
    state.quote = quoteAround(state.mid, spread * random.between(1, 4 / 3));
    return state.quote.bid !== quote.bid || state.quote.ask !== quote.ask;
  }

  private announce(state: State): void {
    const { symbol, quote } = state;
    this.history.record(symbol, this.now(), quote);
    const day = this.dayOf(state);
    day.low = Math.min(day.low, quote.bid);
    day.high = Math.max(day.high, quote.bid);
    for (const listener of this.listeners) listener(symbol, quote, day);
  }

  /**
   * Read from the bars once a day, so that a chart and the lists agree. Until the first price of a
   * new day the last one stands.
   */
  private dayOf(state: State): DayRange {
    const now = this.now();
    if (state.day?.midnight !== startOfServerDay(now)) {
      const bar = this.history.latest(state.symbol, "PERIOD_D1", now);
      const { open, low, high } = bar ?? barOf(state.quote);
      state.day = { midnight: bar?.time ?? startOfServerDay(now), open, low, high };
    }
    return state.day;
  }

  private crossMid(symbol: MarketSymbol): number {
    return this.past.midOf(symbol, (leg) => this.states.get(leg.symbol)?.mid ?? 0);
  }

  private readonly mid = (name: string): BigNumber => {
    const state = this.states.get(name);
    if (!state) return new BigNumber(1);
    const { bid, ask } = state.quote;
    return new BigNumber(bid + ask).div(2).shiftedBy(-state.symbol.decimal);
  };
}

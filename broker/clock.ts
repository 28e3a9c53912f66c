import { AsyncLocalStorage } from "node:async_hooks";

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** The server's day turns at midnight UTC+3, the whole year. */
export const SERVER_OFFSET = 3 * HOUR;

/** The first millisecond of the server day that holds `time`. */
export function startOfServerDay(time: number): number {
  return Math.floor((time + SERVER_OFFSET) / DAY) * DAY - SERVER_OFFSET;
}

/** Monday is 1 and Sunday 7, by the server's day. */
export function serverWeekday(time: number): number {
  const days = Math.floor((time + SERVER_OFFSET) / DAY);
  return ((((days + 3) % 7) + 7) % 7) + 1; // the epoch began on a Thursday
}

interface Job {
  due: number;
  order: number;
  run: () => void;
}

type Cancel = () => void;

/** setTimeout counts in 32 bits; a longer wait is cut up. */
const LONGEST_WAIT = 2 ** 31 - 1;

/**
 * The broker's one clock: this machine's, plus what was moved by control. Jobs that fall due while
 * it is moved run oldest first, and each reads the moment it was due at.
 */
export class Clock {
  private moved = 0;
  private jobs: Job[] = [];
  private order = 0;
  private moment: number | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private readonly beats = new Set<ReturnType<typeof setTimeout>>();
  private readonly moveListeners: ((from: number, to: number) => void)[] = [];
  private stopped = false;
  private readonly report: (fault: unknown) => void;
  /** Timers would else count as part of the request during which they were set. */
  private readonly apart = AsyncLocalStorage.snapshot();

  constructor(report: (fault: unknown) => void) {
    this.report = report;
  }

  now(): number {
    return this.moment ?? Date.now() + this.moved;
  }

  /** Runs the job once, when the broker's time has come to `due`; also if that is passed already. */
  at(due: number, run: () => void): Cancel {
    const job: Job = { due, order: this.order++, run };
    const later = this.jobs.findIndex((other) => other.due > due);
    this.jobs.splice(later < 0 ? this.jobs.length : later, 0, job);
    this.wait();
    return () => {
      this.jobs = this.jobs.filter((other) => other !== job);
    };
  }

  after(wait: number, run: () => void): Cancel {
    return this.at(this.now() + wait, run);
  }

  /**
   * Runs again and again on the machine's own time. For what has nothing to catch up with when the
   * clock is moved, such as price ticks; see `onMove`.
   */
  beat(every: number, run: () => void): Cancel {
    const beat = setInterval(() => this.apart(() => this.attempt(run)), every);
    this.beats.add(beat);
    return () => {
      clearInterval(beat);
      this.beats.delete(beat);
    };
  }

  /** Told before the jobs in between run, so that the market can fill the time. */
  onMove(listener: (from: number, to: number) => void): void {
    this.moveListeners.push(listener);
  }

  move(by: number): void {
    const from = this.now();
    for (const listener of this.moveListeners) this.attempt(() => listener(from, from + by));
    this.runUntil(from + by);
    this.moved += by;
    this.wait();
  }

  stop(): void {
    this.stopped = true;
    this.jobs = [];
    clearTimeout(this.timer);
    for (const beat of this.beats) clearInterval(beat);
  }

  private runUntil(end: number): void {
    const start = this.now();
    for (let job = this.jobs[0]; job && job.due <= end; job = this.jobs[0]) {
      this.jobs.shift();
      this.moment = Math.max(start, job.due);
      this.attempt(job.run);
    }
    this.moment = undefined;
  }

  private wait(): void {
    clearTimeout(this.timer);
    const next = this.jobs[0];
    if (!next || this.stopped || this.moment !== undefined) return;
    const wait = Math.min(Math.max(0, next.due - this.now()), LONGEST_WAIT);
    this.timer = setTimeout(() => {
      this.apart(() => this.runUntil(this.now()));
      this.wait();
    }, wait);
  }

  private attempt(run: () => void): void {
    try {
      run();
    } catch (fault) {
      this.report(fault);
    }
  }
}

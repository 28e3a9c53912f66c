/** Our price list, what it's measured by, and our list of open positions. */
export type Contestant = "ours" | "bareRows" | "flashList" | "flatList" | "positions";

/** What a list has shown, in a second. */
export interface Pace {
  /** Figures in view that got another text. */
  changes: number;
  /** Frames with such a change. */
  frames: number;
}

export interface Frames {
  /** Milliseconds from each frame to the next. */
  gaps: number[];
  /** Frames in which a part of the list had no rows. */
  blank: number;
  /** Pixels that the list has moved. */
  scrolled: number;
}

/** What the page in `rows/` offers as `bench`. */
export interface RowsPage {
  /** Shows a list, with its feed running. */
  show(contestant: Contestant, updatesPerSecond: number): void;
  clear(): void;
  /** As many updates as that, as fast as the page takes them. */
  flood(updates: number): Promise<void>;
  startFrames(): void;
  endFrames(): Frames;
  /** Watching costs: not while a cost is taken. */
  watchPace(milliseconds: number): Promise<Pace>;
}

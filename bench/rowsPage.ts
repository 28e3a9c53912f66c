/** Ways to show the same symbols: our list, and what it's measured by. */
export type Contestant = "ours" | "bareRows" | "flashList" | "flatList";

export interface Frames {
  /** Milliseconds from each frame to the next. */
  gaps: number[];
  /** Frames in which a part of the list had no rows. */
  blank: number;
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
  /** How often what has rendered in that time, beside the figures that have changed on screen. */
  countRenders(
    milliseconds: number,
  ): Promise<Record<"figures" | "lists" | "rows" | "cells" | "others", number>>;
}

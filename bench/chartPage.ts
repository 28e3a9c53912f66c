/** The broker's chart page behind the app's bridge, or the library that it draws with, alone. */
export type ChartKind = "ours" | "bare";

/** What the page in `chart/` offers as `bench`. Each call rejects unless its prices were painted. */
export interface ChartBenchPage {
  /**
   * Milliseconds from handing over so many bars until the last stroke of their picture. "posted" is the
   * library alone behind a window message: the least that any page in a web view can take.
   */
  load(kind: ChartKind | "posted", bars: number): Promise<number>;
  /** Changes the newest bar so often, and gives how many of these prices were painted. */
  tick(kind: ChartKind, count: number, perSecond: number): Promise<number>;
}

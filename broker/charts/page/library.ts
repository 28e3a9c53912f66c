import type * as KLineCharts from "klinecharts";

/** Loaded by a script of its own, before the page's modules. */
declare const klinecharts: typeof KLineCharts;

export const library = klinecharts;

export const CANDLE_PANE = "candle_pane";

import { EChartPeriod, EChartSeries } from "../model/chart";
import { EChartProvider } from "../model/chartMessages";
import type { OrderTracker } from "./trackers/trackedOrders";

export interface ChartContext {
  /** The chart fills the screen in landscape. */
  fullscreen: boolean;
  portraitFullscreen: boolean;
  /** The page has said that it takes messages. */
  isChartReady: boolean;
  orderTrackers: readonly OrderTracker[];
  selectedSeries: EChartSeries;
  selectedPeriod: EChartPeriod;
  selectedProvider: EChartProvider;
  askPriceVisible: boolean;
  /** The symbol on the chart, from when its bars have come or failed to. */
  activeSymbol?: string;
  /** From the switch of an indicator until the page has drawn it. */
  isIndicatorLoading: boolean;
}

export const defaultChartContext: ChartContext = {
  fullscreen: false,
  portraitFullscreen: false,
  isChartReady: false,
  orderTrackers: [],
  selectedSeries: EChartSeries.CANDLESTICK,
  selectedPeriod: EChartPeriod.HOUR_4,
  selectedProvider: EChartProvider.ORIGINAL,
  askPriceVisible: false,
  isIndicatorLoading: false,
};

/** The two screens that show the chart. While one opens or closes, the other may be there too. */
export type ChartScreen = "TRADE" | "SIGNAL";

export interface ChartSelection {
  symbol: string;
  decimal: number;
  description?: string;
  screen: ChartScreen;
}

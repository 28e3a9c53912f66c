import { chartMainAndSubIndicators, chartMainIndicators, EChartSeries } from "../../model/chart";
import type { EChartIndicator } from "../../model/chart";
import { isIndicatorEnabled, technicalIndicatorService } from "./technicalIndicators";

/** A page can only be told to flip an indicator, so the app has to know which ones it shows. */
export class DrawnIndicators {
  private drawn: readonly EChartIndicator[] = [];

  clear() {
    this.drawn = [];
  }

  /** The flips that bring the page to the user's list. They count as done from here on. */
  takeFlips(series: EChartSeries) {
    const { drawn } = this;
    const { technicalIndicators } = technicalIndicatorService.context;
    const wanted = chartMainAndSubIndicators.filter(
      (type) =>
        isIndicatorEnabled(technicalIndicators, type) &&
        !(series === EChartSeries.LINE_ASK && chartMainIndicators.includes(type)),
    );
    this.drawn = wanted;
    return chartMainAndSubIndicators.filter(
      (type) => wanted.includes(type) !== drawn.includes(type),
    );
  }
}

import { userPreferenceService } from "../../core/preferences";
import type { CandlestickColors } from "../../core/theme/palettes";
import type { IndicatorConfig } from "../../model/chartMessages";
import { chartService } from "../chart";
import { technicalIndicatorService } from "../indicators/technicalIndicators";
import { technicalIndicatorOf } from "./indicatorConfig";

/* The page hears of a setting once the back end has it. */

export async function saveCandlestickColors(data: CandlestickColors) {
  const result = await userPreferenceService.updateCandlestickColorUserPreference(data);
  if (result.success) chartService.postEventMessage({ type: "UPDATE_CANDLESTICK_COLOR", data });
  return result;
}

/** Nothing when there is nothing that could be saved. */
export async function saveIndicatorConfig(data: IndicatorConfig) {
  const entry = technicalIndicatorOf(data);
  if (!entry) return undefined;
  const result = await technicalIndicatorService.updateTechnicalIndicator([entry]);
  if (result.success) chartService.postEventMessage({ type: "UPDATE_INDICATOR_CONFIG", data });
  return result;
}

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EMobileMainRoutes, getCurrentRoute, goBack, navigate } from "../../core/navigation";
import { EUserPreferenceType, userPreferenceService } from "../../core/preferences";
import { AlertManager } from "../../ui/alert";

const TERMS = EMobileMainRoutes.ONE_CLICK_TRADING_TNC;

const isChanging = () => userPreferenceService.context.loadingUpdateUserPreferenceOCT;

async function store(isOn: boolean) {
  const update = { type: EUserPreferenceType.OCT_ENABLE, value: String(isOn) };
  const result = await userPreferenceService.updateUserPreference(update);
  if (!result.success) AlertManager().alert({ message: result.message });
  return result.success;
}

/** Off at once; on only by way of the terms. */
export async function toggleOneClickTrading(turnOn: boolean) {
  if (isChanging()) return;
  mixpanelAnalysisService.order.OCTEnableDisableClick(turnOn);
  if (turnOn) navigate(TERMS);
  else await store(false);
}

/** The mode comes on when the preference is next read. */
export async function agreeToOneClickTerms() {
  if (isChanging()) return;
  mixpanelAnalysisService.order.OCTAgreementClick();
  if ((await store(true)) && getCurrentRoute() === TERMS) goBack();
}

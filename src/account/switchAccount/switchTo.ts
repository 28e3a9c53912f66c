import type { Result } from "../../core/api/result";
import { t } from "../../core/language/translation";
import { EMobileBottomTabRoutes, navigate } from "../../core/navigation";
import type { TradingAccount } from "../../model/session";
import { authService } from "../../session/auth";
import { AlertManager } from "../../ui/alert";
import { statisticsService } from "../statistics";

function report({ success, message }: Result) {
  if (success) void statisticsService.refreshStatistics();
  const text = success ? t("Account switched") : message;
  // The cover that stood over the switch is still closing.
  if (text) AlertManager().alert({ message: text, shouldDelay: true });
}

/** Ends when the app works on the account, or the user has been told why it doesn't. */
export async function switchTo(tradingAccount: TradingAccount) {
  const result = await authService.nativeSwitchTradingAccount(tradingAccount);
  report(result);
  return result.success;
}

/** A switch that was chosen in a list of accounts ends on Home. */
export function finishSwitch(result: Result) {
  report(result);
  if (result.success) navigate(EMobileBottomTabRoutes.INDEX);
}

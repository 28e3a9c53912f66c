import { t } from "../../core/language/translation";
import type { TradingAccount } from "../../model/session";
import { authService } from "../../session/auth";
import { AlertManager } from "../../ui/alert";
import { statisticsService } from "../statistics";

/** Ends when the app works on the account, or the user has been told why it doesn't. */
export async function switchTo(tradingAccount: TradingAccount) {
  const { success, message } = await authService.nativeSwitchTradingAccount(tradingAccount);
  if (success) void statisticsService.refreshStatistics();
  // The cover that stood over the switch is still closing.
  AlertManager().alert({ message: success ? t("Account switched") : message, shouldDelay: true });
  return success;
}

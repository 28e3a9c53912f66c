import { t } from "../../core/language/translation";
import type { TradingAccount } from "../../model/session";
import { authService } from "../../session/auth";
import { AlertManager } from "../../ui/alert";
import { statisticsService } from "../statistics";

/** Ends when the app works on the account, or the user has been told why it doesn't. */
export const switchTo = (tradingAccount: TradingAccount) =>
  new Promise<boolean>((end) => {
    void authService.nativeSwitchTradingAccount({
      tradingAccount,
      // The account changes only now, after the broker's answer.
      onSuccess(success, message) {
        if (success) void statisticsService.refreshStatistics();
        // The cover that stood over the switch is still closing.
        AlertManager().alert({
          message: success ? t("Account switched") : message,
          shouldDelay: true,
        });
        end(success);
      },
    });
  });

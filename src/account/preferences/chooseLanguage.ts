import { changeLanguage } from "../../core/language/language";
import { authService } from "../../session/auth";
import { AlertManager } from "../../ui/alert";
import { languageChosen } from "../events";

/**
 * The broker reads the language from the cookie, so it is told once that is stored, and before the
 * restart that Arabic needs.
 */
export function chooseLanguage(language: string) {
  authService.accountLanguage.holdChoice();
  return changeLanguage({
    language,
    async updateLanguageCallback() {
      await authService.updateAccountLanguage((message) => AlertManager().alert({ message }));
      languageChosen.announce();
    },
  });
}

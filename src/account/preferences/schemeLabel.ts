import { i18nText } from "../../core/language/translation";
import type { EThemeScheme } from "../../core/theme/theme";
import type { TranslationKey } from "../../translations/keys";

const labels: Record<EThemeScheme, TranslationKey> = {
  SYSTEM: "System",
  DARK: "Dark",
  LIGHT: "Light",
};

/** Returns the theme's name in the current language, or in English if `language` is missing. */
export const mapSchemeToLabel = (scheme: EThemeScheme = "SYSTEM", language?: string) =>
  i18nText(labels[scheme], language);

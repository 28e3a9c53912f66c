import { mixpanelAnalysisService } from "../../analytics/analytics";
import { chartService } from "../../charts/chart";
import { getLanguage } from "../../core/language/language";
import { useTranslation } from "../../core/language/translation";
import { switchThemeScheme } from "../../core/theme/colorScheme";
import { EThemeScheme, themeService, useTheme } from "../../core/theme/theme";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { mapSchemeToLabel } from "./schemeLabel";
import { Select } from "./Select";

const schemes = [EThemeScheme.SYSTEM, EThemeScheme.DARK, EThemeScheme.LIGHT];

function chooseScheme(scheme: EThemeScheme) {
  if (scheme === themeService.context.theme.scheme) return;
  mixpanelAnalysisService.page.appearancePreferenceClick(scheme);
  chartService.postColors(switchThemeScheme(scheme));
}

export function AccountAppearanceScreen() {
  const { t } = useTranslation();
  const { theme } = useTheme();
  const options = schemes.map((value) => ({
    value,
    label: mapSchemeToLabel(value, getLanguage()),
  }));
  return (
    <AccountScreenBase title={t("Appearance")}>
      <Select value={theme.scheme} options={options} onSelect={chooseScheme} />
    </AccountScreenBase>
  );
}

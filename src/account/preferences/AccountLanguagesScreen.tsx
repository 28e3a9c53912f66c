import { useSelectableLanguages } from "../../core/company/integration";
import { getLanguage } from "../../core/language/language";
import { useTranslation } from "../../core/language/translation";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { chooseLanguage } from "./chooseLanguage";
import { Select } from "./Select";

export function AccountLanguagesScreen() {
  const { t } = useTranslation();
  const options = useSelectableLanguages();
  return (
    <AccountScreenBase title={t("Language")}>
      <Select
        value={getLanguage()}
        options={options}
        onSelect={(language) => {
          if (language !== getLanguage()) void chooseLanguage(language);
        }}
      />
    </AccountScreenBase>
  );
}

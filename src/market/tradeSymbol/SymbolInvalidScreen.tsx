import { useTranslation } from "../../core/language/translation";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";

/** The broker gives no details of the symbol. */
export function SymbolInvalidScreen() {
  const { t } = useTranslation();
  return (
    <>
      <NavigationHeader autoPadding />
      <EmptyDescription text={t("The signal/symbol has been disabled or has expired.")} />
    </>
  );
}

import { useTranslation } from "../../core/translation";
import { EmptyDescription } from "../../ui/EmptyDescription";
import { NavigationHeader } from "../../ui/NavigationHeader";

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

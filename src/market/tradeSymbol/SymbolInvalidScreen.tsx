import { useTranslation } from "../../core/language/translation";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";

/** The broker gives no details of the symbol, or couldn't be reached. */
export function SymbolInvalidScreen({ connectionError }: { connectionError?: string }) {
  const { t } = useTranslation();
  return (
    <>
      <NavigationHeader autoPadding />
      <EmptyDescription
        text={connectionError ?? t("The signal/symbol has been disabled or has expired.")}
      />
    </>
  );
}

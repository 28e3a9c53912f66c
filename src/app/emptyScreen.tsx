import { useTranslation } from "../core/language/translation";
import type { TranslationKey } from "../translations/keys";
import { AccountScreenBase } from "../ui/layout/AccountScreenBase";
import { EmptyDescription } from "../ui/lists/EmptyDescription";

/** Holds the place of a screen that the app doesn't have yet. */
export const emptyScreen = (title: TranslationKey) =>
  function EmptyScreen() {
    const { t } = useTranslation();
    return (
      <AccountScreenBase title={t(title)}>
        <EmptyDescription />
      </AccountScreenBase>
    );
  };

import { useTranslation } from "../../core/language/translation";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { BaseSafeAreaView } from "../../ui/layout/BaseSafeAreaView";

export function CompromisedDeviceScreen() {
  const { t } = useTranslation();
  return (
    <BaseSafeAreaView>
      <EmptyDescription
        text={t(
          "This device is not secure. Trading on a rooted or jailbroken device is not allowed.",
        )}
      />
    </BaseSafeAreaView>
  );
}

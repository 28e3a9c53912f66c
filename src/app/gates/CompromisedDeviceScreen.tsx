import { useTranslation } from "../../core/translation";
import { EmptyDescription } from "../../ui/EmptyDescription";
import { BaseSafeAreaView } from "../../ui/BaseSafeAreaView";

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

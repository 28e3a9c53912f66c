import { StyleSheet } from "react-native";

import { useTranslation } from "../../core/language/translation";
import { Button } from "../../ui/buttons/Button";
import { GateScreen } from "./GateScreen";
import { EScreenType } from "./screenType";
import { useForceUpdate } from "./useForceUpdate";

export function ForceUpdateScreen() {
  const { t } = useTranslation();
  const { loading, redirectToAppStore } = useForceUpdate();
  return (
    <GateScreen
      screenType={EScreenType.FORCE_UPDATE}
      title={t("Update Required")}
      text={t("Please update our app for an improved experience by clicking on the button below.")}
    >
      <Button loading={loading} style={styles.button} onPress={redirectToAppStore}>
        {t("Update Now")}
      </Button>
    </GateScreen>
  );
}

const styles = StyleSheet.create({ button: { width: "100%" } });

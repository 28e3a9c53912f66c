import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { IoniconsIcon } from "../../ui/Icon";
import { BaseSafeAreaView } from "../../ui/layout/BaseSafeAreaView";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

export function CompromisedDeviceScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <BaseSafeAreaView>
      <View style={styles.column}>
        <IoniconsIcon name="lock-closed" size={48} style={styles.lock} />
        <AndroidText style={styles.text}>
          {t("This device is not secure. Trading on a rooted or jailbroken device is not allowed.")}
        </AndroidText>
      </View>
    </BaseSafeAreaView>
  );
}

const useStyles = createStyles(({ colors }) => ({
  column: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    gap: convertSize(20),
    padding: convertSize(32),
  },
  lock: { color: colors.text[1] },
  text: { ...textStyles.bodyLarge, textAlign: "center" },
}));

import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { GateScreen } from "./GateScreen";
import { EScreenType } from "./screenType";

/** `received` is in percent. */
export function OTAUpdateScreen({ received = 0 }: { received?: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <GateScreen
      screenType={EScreenType.OTA_UPDATE}
      title={`${t("Updating")}...`}
      text={`${t("Downloading the latest packages")}...`}
    >
      <View
        role="progressbar"
        aria-label={t("Updating")}
        aria-valuenow={Math.round(received)}
        style={styles.track}
      >
        <View style={[styles.bar, { width: `${received}%` }]} />
      </View>
      <AndroidText style={styles.percent}>{Math.round(received)}%</AndroidText>
    </GateScreen>
  );
}

const useStyles = createStyles(({ colors }) => ({
  track: {
    width: "100%",
    height: convertSize(6),
    overflow: "hidden",
    borderRadius: convertSize(3),
    backgroundColor: colors.progressBar.background,
  },
  bar: { height: "100%", borderRadius: convertSize(3), backgroundColor: colors.primary },
  percent: { marginTop: convertSize(10), ...textStyles.body },
}));

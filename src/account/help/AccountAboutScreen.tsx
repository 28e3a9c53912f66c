import { View } from "react-native";

import { envConfig } from "../../core/environment";
import { useTranslation } from "../../core/language/translation";
import { useOTAUpdateVersion } from "../../core/updateVersion";
import { deviceFacts } from "../../platform/deviceFacts";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

export function AccountAboutScreen() {
  const { t } = useTranslation();
  const update = useOTAUpdateVersion();
  return (
    <AccountScreenBase title={t("About")}>
      <AboutRow label={t("Version")} value={`${deviceFacts.appVersion} (${update})`} />
      <AboutRow label={t("Build")} value={deviceFacts.buildNumber} />
      <AboutRow label={t("Environment")} value={envConfig.environment.toUpperCase()} />
    </AccountScreenBase>
  );
}

function AboutRow({ label, value }: { label: string; value: string }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <AndroidText style={styles.label}>{label}</AndroidText>
      <AndroidText style={styles.value}>{value}</AndroidText>
    </View>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  row: {
    height: mobile.select.height,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
  },
  label: { ...textStyles.body },
  value: { ...textStyles.body, color: colors.text[1], writingDirection: "ltr" },
}));

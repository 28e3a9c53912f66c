import { useEffect } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { IoniconsIcon } from "../../ui/Icon";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

export function CopyTradeScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  useEffect(() => mixpanelAnalysisService.page.trackPageView(EPage.COPY_TRADE), []);

  return (
    <View style={styles.screen}>
      <NavigationHeader title={t("Copy Trade")} autoPadding />
      <View style={styles.content}>
        <View style={styles.circle}>
          <IoniconsIcon name="rocket-outline" size={40} style={styles.icon} />
        </View>
        <AndroidText role="heading" style={styles.title}>
          {t("Copy Trade Coming Soon")}
        </AndroidText>
        <AndroidText style={styles.text}>
          {t("We’re working on making this available soon")}
        </AndroidText>
      </View>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
  content: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    padding: convertSize(24),
  },
  circle: {
    width: convertSize(90),
    height: convertSize(90),
    alignItems: "center",
    justifyContent: "center",
    borderRadius: convertSize(45),
    backgroundColor: colors.background[1],
  },
  icon: { color: colors.text[0] },
  title: {
    marginTop: convertSize(24),
    marginBottom: convertSize(6),
    ...textStyles.headline,
    fontWeight: "500",
    textAlign: "center",
  },
  text: { color: colors.text[1], ...textStyles.body, textAlign: "center" },
}));

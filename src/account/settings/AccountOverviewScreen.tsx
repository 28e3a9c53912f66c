import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect } from "react";
import { ScrollView, View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { companyService } from "../../core/company";
import { convertSize } from "../../core/device";
import { userPreferenceService } from "../../core/preferences";
import { useTranslation } from "../../core/translation";
import { AccountOverviewProfile } from "../../session/AccountOverviewProfile";
import { AndroidText } from "../../ui/AndroidText";
import { CustomTouchableOpacity } from "../../ui/CustomTouchableOpacity";
import { NavigationHeader } from "../../ui/NavigationHeader";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { leave } from "../leaving";

/** Settings */
export function AccountOverviewScreen() {
  const { t } = useTranslation();
  const styles = useStyles();

  useEffect(() => {
    void companyService.init();
    void companyService.fetchCompanyContact();
    void userPreferenceService.getOCTUserPreference(true);
  }, []);
  useFocusEffect(useCallback(() => mixpanelAnalysisService.page.trackPageView(EPage.SETTINGS), []));

  return (
    <View style={styles.screen}>
      <NavigationHeader autoPadding />
      <ScrollView>
        <View style={styles.profile}>
          <AccountOverviewProfile />
        </View>
        <CustomTouchableOpacity
          testID={EDataTestId.ACCOUNT_LOGOUT}
          style={styles.logout}
          onPress={() => void leave()}
        >
          <AndroidText style={styles.logoutText}>{t("LOG OUT")}</AndroidText>
        </CustomTouchableOpacity>
      </ScrollView>
    </View>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
  profile: {
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
    paddingBottom: convertSize(16),
  },
  logout: {
    height: convertSize(50),
    alignItems: "center",
    justifyContent: "center",
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.border[0],
  },
  logoutText: { color: colors.error[0], fontSize: convertSize(14), fontWeight: "500" },
}));

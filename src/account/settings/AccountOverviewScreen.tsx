import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect } from "react";
import { ScrollView, View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EActionClick } from "../../analytics/eventNames";
import { EPage } from "../../analytics/vocabulary";
import { companyService } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { EMobileAccountRoutes, navigate } from "../../core/navigation";
import { userPreferenceService } from "../../core/preferences";
import { useTheme } from "../../core/theme/theme";
import { useTranslation } from "../../core/language/translation";
import { ELoginAs } from "../../model/session";
import { AccountOverviewProfile } from "../../session/header/AccountOverviewProfile";
import { useAuthWithKeys } from "../../session/auth";
import { AndroidText } from "../../ui/text/AndroidText";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { FeatherIcon } from "../../ui/Icon";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { leave } from "../leaving";
import { AccountOverviewSettingSelector } from "./AccountOverviewSettingSelector";
import { SecuritySettings } from "./SecuritySettings";
import { textStyles } from "../../ui/text/textStyles";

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
        <SwitchAccountRow />
        <SecuritySettings />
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

/** Only the broker's own login knows all accounts of a user. */
function SwitchAccountRow() {
  const { t } = useTranslation();
  const { theme } = useTheme();
  const { loginAs } = useAuthWithKeys(["loginAs"]);
  if (loginAs !== ELoginAs.LIVE) return null;

  const open = () => {
    mixpanelAnalysisService.page.actionClick({ action: EActionClick.VIEW_ACCOUNTS_CLICKED });
    navigate(EMobileAccountRoutes.SWITCH_ACCOUNT_CRM);
  };
  return (
    <AccountOverviewSettingSelector
      icon={<FeatherIcon name="link" color={theme.colors.text[2]} />}
      title={t("Switch Account")}
      testID={EDataTestId.SETTING_OPTION_LINK_SWITCH_TO_DEMO}
      onPress={open}
    />
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
  profile: {
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
    paddingBottom: convertSize(16),
    borderBottomWidth: convertSize(6),
    borderBottomColor: colors.background[1],
  },
  logout: {
    height: convertSize(56),
    alignItems: "center",
    justifyContent: "center",
    borderTopWidth: convertSize(6),
    borderTopColor: colors.background[1],
  },
  logoutText: { color: colors.error[0], ...textStyles.body, fontWeight: "500" },
}));

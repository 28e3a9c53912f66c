import { useCompanyWithKeys } from "../../core/company/company";
import { openInAppBrowser } from "../../core/links";
import { EMobileAccountRoutes, navigate } from "../../core/navigation";
import { useTheme } from "../../core/theme/theme";
import { useTranslation } from "../../core/language/translation";
import { DEMO_LOGINS, ELoginAs } from "../../model/session";
import { useAuthWithKeys } from "../../session/auth";
import { changePasswordService } from "../../session/password/changePassword";
import { AlertManager } from "../../ui/alert";
import { FeatherIcon, IoniconsIcon, MaterialIconsIcon } from "../../ui/Icon";
import { EDataTestId } from "../../ui/testIds";
import { AccountOverviewSettingSelector } from "./AccountOverviewSettingSelector";

/** Who can sign in to the account, and from where. */
export function SecuritySettings() {
  const { t } = useTranslation();
  const color = useTheme().theme.colors.text[2];
  const { loginAs } = useAuthWithKeys(["loginAs"]);
  const { access } = useCompanyWithKeys(["access"]);
  const changePassword = useChangePasswordPage();
  return (
    <>
      {(loginAs !== ELoginAs.LIVE || access.changePassword) && (
        <AccountOverviewSettingSelector
          icon={<FeatherIcon name="lock" color={color} />}
          title={t("Change Password")}
          testID={EDataTestId.SETTING_OPTION_CHANGE_PASSWORD}
          onPress={changePassword}
        />
      )}
      <AccountOverviewSettingSelector
        icon={<MaterialIconsIcon name="devices" color={color} />}
        title={t("Linked Devices")}
        testID={EDataTestId.SETTING_OPTION_LINKED_DEVICE}
        onPress={() => navigate(EMobileAccountRoutes.LINKED_DEVICES)}
      />
      {!DEMO_LOGINS.includes(loginAs) && (
        <AccountOverviewSettingSelector
          icon={<IoniconsIcon name="finger-print-outline" color={color} />}
          title={t("Biometrics Settings")}
          testID={EDataTestId.SETTING_OPTION_BIOMETRICS_SETTINGS}
          onPress={() => navigate(EMobileAccountRoutes.BIOMETRICS)}
        />
      )}
    </>
  );
}

/** Some brokers keep passwords in their customer system, which has a page for them. */
function useChangePasswordPage() {
  const { userProfile } = useAuthWithKeys(["userProfile"]);
  const { company } = useCompanyWithKeys(["company"]);
  const isElsewhere =
    userProfile?.crmType !== undefined && company?.crmChangePasswordType === "INTEGRATION";
  if (!isElsewhere) return () => navigate(EMobileAccountRoutes.CHANGE_PASSWORD);

  return async () => {
    if (changePasswordService.context.loading) return;
    const { success, message, data } = await changePasswordService.fetchChangePassworldUrl();
    if (success) openInAppBrowser(data?.url);
    else AlertManager().alert({ message });
  };
}

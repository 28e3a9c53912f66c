import { useEffect } from "react";
import { ScrollView } from "react-native";

import { companyService, useCompanyWithKeys } from "../../core/company/company";
import { useTranslation } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import { IoniconsIcon } from "../../ui/Icon";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { SettingRow } from "../settings/settingParts";
import { openContactInfoModal } from "./ContactInfoModal";

export function AccountHelpSupport() {
  const { t } = useTranslation();
  const { theme } = useTheme();
  const { contact } = useCompanyWithKeys(["contact"]);
  useEffect(() => void companyService.fetchCompanyContact(), []);

  return (
    <AccountScreenBase title={t("Help & Support")}>
      <ScrollView>
        {contact && (
          <SettingRow
            icon={<IoniconsIcon name="call-outline" color={theme.colors.text[2]} />}
            title={t("Contact Information")}
            onPress={() => openContactInfoModal(contact)}
          />
        )}
      </ScrollView>
    </AccountScreenBase>
  );
}

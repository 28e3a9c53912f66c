import type { ComponentProps } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EActionClick } from "../../analytics/eventNames";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { EMobileMainRoutes, navigate } from "../../core/navigation";
import { AccountOverviewProfile } from "../../session/header/AccountOverviewProfile";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { FeatherIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { refreshAll } from "./assetsRefresh";

function openSettings() {
  mixpanelAnalysisService.page.actionClick({ action: EActionClick.SETTINGS_CLICKED });
  navigate(EMobileMainRoutes.ACCOUNT);
}

export function AssetsScreenHeader() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.header}>
      <View style={styles.profile}>
        <AccountOverviewProfile />
      </View>
      <HeaderAction
        icon="file-text"
        label={t("Transactions")}
        testID={EDataTestId.ASSET_HEADER_VIEW_ALL}
        onPress={() => navigate(EMobileMainRoutes.TRANSACTION)}
      />
      <HeaderAction
        icon="settings"
        label={t("Settings")}
        testID={EDataTestId.SETTING_BUTTON}
        onPress={openSettings}
      />
      <HeaderAction
        icon="refresh-cw"
        label={t("Refresh")}
        testID={EDataTestId.REFRESH_ACCOUNT_BUTTON}
        onPress={refreshAll}
      />
    </View>
  );
}

interface HeaderActionProps {
  icon: ComponentProps<typeof FeatherIcon>["name"];
  label: string;
  testID: string;
  onPress: () => void;
}

function HeaderAction({ icon, label, ...touchable }: HeaderActionProps) {
  const styles = useStyles();
  return (
    <CustomTouchableOpacity aria-label={label} style={styles.action} {...touchable}>
      <FeatherIcon name={icon} style={styles.icon} />
    </CustomTouchableOpacity>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  header: {
    flexDirection: "row",
    alignItems: "center",
    paddingVertical: convertSize(10),
    paddingStart: mobile.basePaddingStart,
    paddingEnd: convertSize(4),
    backgroundColor: colors.background[0],
  },
  profile: { flex: 1 },
  action: { width: 44, height: 44, alignItems: "center", justifyContent: "center" },
  icon: { color: colors.text[1] },
}));

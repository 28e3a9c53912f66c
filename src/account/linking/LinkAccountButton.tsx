import { memo } from "react";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EActionClick } from "../../analytics/eventNames";
import { useCompanyWithKeys } from "../../core/company/company";
import { validateCompanyAccess } from "../../core/company/companyAccess";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { DEMO_LOGINS, ELoginAs } from "../../model/session";
import { Path, Rect, Svg } from "../../platform/svg";
import { useAuthWithKeys } from "../../session/auth";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { ELinkModalMode } from "./LinkAccountForm";
import { openLinkAccount } from "./LinkAccountModal";

function linkAnother() {
  mixpanelAnalysisService.page.actionClick({ action: EActionClick.LINK_ACCOUNT_CLICKED });
  openLinkAccount({ mode: ELinkModalMode.LINK });
}

export const LinkAccountButton = memo(function LinkAccountButton() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { loginAs } = useAuthWithKeys(["loginAs"]);
  const { company } = useCompanyWithKeys(["company"]);
  const isDemo = DEMO_LOGINS.includes(loginAs);
  const isExperienceDemo = isDemo && validateCompanyAccess(company).hasExperienceAccess;
  if (loginAs === ELoginAs.LIVE || isExperienceDemo) return null;

  return (
    <CustomTouchableOpacity style={styles.button} onPress={linkAnother}>
      <SvgIcAdd />
      <AndroidText style={styles.label}>
        {isDemo ? t("Demo Account") : t("Live Account")}
      </AndroidText>
    </CustomTouchableOpacity>
  );
});

function SvgIcAdd() {
  const line = { stroke: "#8A97B1", strokeWidth: 1.4, strokeLinecap: "round" } as const;
  return (
    <Svg width={22} height={22} viewBox="0 0 22 22" fill="none">
      <Rect x={2} y={2} width={18} height={18} rx={2} strokeDasharray="2 2.9" {...line} />
      <Path d="M11 7v8M7 11h8" {...line} />
    </Svg>
  );
}

const useStyles = createStyles(({ colors }) => ({
  button: {
    minHeight: 44,
    flexShrink: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: convertSize(6),
  },
  label: { flexShrink: 1, ...textStyles.body, color: colors.primary },
}));

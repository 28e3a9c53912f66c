import { View } from "react-native";

import { useCompany } from "../../core/company/company";
import { validateCompanyAccess } from "../../core/company/companyAccess";
import { useTranslation } from "../../core/language/translation";
import { useUserPreferenceWithKeys } from "../../core/preferences";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { SvgIcOctDisable } from "../../ui/illustrations/SvgIcOctDisable";
import { LoadingSpinner } from "../../ui/loading/LoadingSpinner";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { newOrderService } from "../newOrder";
import { toggleOneClickTrading } from "./oneClickMode";
import { SvgIcOctEnable } from "./SvgIcOctEnable";

/** The header's toggle for one-click trading. Shows a spinner while a change is being saved. */
export function OneClickToggle() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { hasOneClickTrading } = validateCompanyAccess(useCompany().company);
  const { isUserOCTEnable, loadingUpdateUserPreferenceOCT } = useUserPreferenceWithKeys([
    "isUserOCTEnable",
    "loadingUpdateUserPreferenceOCT",
  ]);
  if (loadingUpdateUserPreferenceOCT) {
    return (
      <View style={styles.control}>
        <LoadingSpinner size={20} />
      </View>
    );
  }
  if (!hasOneClickTrading) return null;
  return (
    <CustomTouchableOpacity
      role="switch"
      aria-label={t("One-Click Trading")}
      aria-checked={isUserOCTEnable}
      hitSlop={{ left: 8, right: 8 }}
      testID={isUserOCTEnable ? EDataTestId.TOGGLE_OCT_CHECKED : EDataTestId.TOGGLE_OCT}
      style={styles.control}
      onPress={() => {
        newOrderService.closeTicket();
        void toggleOneClickTrading(!isUserOCTEnable);
      }}
    >
      {isUserOCTEnable ? <SvgIcOctEnable /> : <SvgIcOctDisable width={24} height={24} />}
    </CustomTouchableOpacity>
  );
}

const useStyles = createStyles(() => ({
  control: { width: 28, height: 44, alignItems: "center", justifyContent: "center" },
}));

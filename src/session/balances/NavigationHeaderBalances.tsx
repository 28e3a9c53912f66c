import { useState } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EActionClick } from "../../analytics/eventNames";
import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { MaterialIconsIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { authService } from "../auth";
import { MoneyText } from "./MoneyText";
import { NavigationHeaderAccountOverview } from "./NavigationHeaderAccountOverview";
import { useBalances } from "./useBalances";

/** Shows the balance in a header. A press opens a dialog with all balances. */
export function NavigationHeaderBalances() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { balance } = useBalances();
  const [isOpen, setIsOpen] = useState(false);

  const open = () => {
    mixpanelAnalysisService.page.actionClick({
      action: EActionClick.ACCOUNT_BALANCE_DROP_DOWN_CLICKED,
    });
    void authService.fetchAccountBalance();
    setIsOpen(true);
  };

  return (
    <>
      <CustomTouchableOpacity
        testID={EDataTestId.AVAILABLE_BALANCE_DROPDOWN}
        aria-haspopup="dialog"
        style={styles.block}
        onPress={open}
      >
        <AndroidText
          testID={EDataTestId.AVAILABLE_BALANCE_TITLE}
          numberOfLines={1}
          style={styles.title}
        >
          {t("Available Balance")}
        </AndroidText>
        <View style={styles.row}>
          <MoneyText
            testID={EDataTestId.AVAILABLE_BALANCE_AMOUNT}
            value={balance}
            numberOfLines={1}
            style={styles.amount}
          />
          <MaterialIconsIcon name="arrow-drop-down" style={styles.arrow} />
        </View>
      </CustomTouchableOpacity>
      <NavigationHeaderAccountOverview visible={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}

const useStyles = createStyles(({ colors }) => ({
  block: { minHeight: 44, alignItems: "center", justifyContent: "center" },
  title: { color: colors.text[1], ...textStyles.footnote },
  // The padding is as wide as the arrow on the other side, so that the amount is centred.
  row: { flexDirection: "row", alignItems: "center", paddingStart: convertSize(20) },
  amount: { ...textStyles.bodyLarge, fontWeight: "500" },
  arrow: { color: colors.text[0] },
}));

import { useEffect } from "react";
import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { EMobileAccountRoutes, navigate } from "../../core/navigation";
import { Button } from "../../ui/buttons/Button";
import { MaterialIconsIcon } from "../../ui/Icon";
import { AccountScreenBase } from "../../ui/layout/AccountScreenBase";
import { ActionSheet } from "../../ui/sheets/ActionSheet";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { supportService, useSupportWithKeys } from "./support";
import { mapSupportSortingOptionToText } from "./supportLabels";
import { SupportColumn, SupportRows } from "./SupportRows";
import { sortOf, ticketSortingOptions } from "./ticketSorting";

const report = () => navigate(EMobileAccountRoutes.SUPPORT_REPORT, { fromCancelAccount: false });

/** The Help Centre: the user's tickets. */
export function SupportScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { selectedSort } = useSupportWithKeys(["selectedSort"]);
  useEffect(() => void supportService.init(), []);

  return (
    <AccountScreenBase
      title={t("Help Centre")}
      suffix={
        <Button variant="subtle" height={44} style={styles.report} onPress={report}>
          <AndroidText numberOfLines={2} style={styles.reportLabel}>
            {t("Report an issue")}
          </AndroidText>
        </Button>
      }
    >
      <View style={styles.sortBar}>
        <ActionSheet
          simple
          testID="support-sort"
          value={selectedSort.value}
          options={ticketSortingOptions.map((value) => ({
            value,
            label: mapSupportSortingOptionToText(value),
          }))}
          onChange={(value) => supportService.setSort(sortOf(value))}
        />
        <MaterialIconsIcon name="sort" style={styles.sortIcon} />
      </View>
      <SupportColumn />
      <SupportRows />
    </AccountScreenBase>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  report: { flexShrink: 1, paddingStart: convertSize(8), paddingEnd: 0 },
  reportLabel: {
    ...textStyles.caption,
    fontWeight: "500",
    textAlign: "center",
    color: colors.primary,
  },
  sortBar: {
    height: convertSize(44),
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "flex-end",
    paddingEnd: mobile.basePaddingEnd,
    borderBottomWidth: 1,
    borderBottomColor: colors.border[0],
  },
  sortIcon: { color: colors.text[1] },
}));

import type { ReactNode } from "react";
import { View } from "react-native";

import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import { useTheme } from "../../../core/theme/theme";
import { CustomTouchableOpacity } from "../../../ui/buttons/CustomTouchableOpacity";
import { AntDesignIcon, IoniconsIcon, MaterialIconsIcon } from "../../../ui/Icon";
import { createStyles } from "../../../ui/styles";
import { EDataTestId } from "../../../ui/testIds";
import { AndroidText } from "../../../ui/text/AndroidText";
import { textStyles } from "../../../ui/text/textStyles";
import type { DemoAccountInfo } from "../../onboardingAPI";
import { copyToClipboard } from "../../shared/credentials";
import { DetailValue } from "../../shared/DetailValue";
import { copiedDetailsOf, detailsOf } from "./accountTexts";

export function DemoCompletionContent({ account }: { account: DemoAccountInfo }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { theme } = useTheme();
  const details = detailsOf(account);
  const glyph = { size: 16, color: theme.colors.text[1] };

  const row = (label: keyof typeof details, icon: ReactNode) =>
    details[label] ? (
      <View style={styles.row}>
        {icon}
        <AndroidText testID={EDataTestId.DEMO_COMPLETION_LABEL} style={styles.label}>
          {t(label)}
        </AndroidText>
        <DetailValue testID={EDataTestId.DEMO_COMPLETION_VALUE}>{details[label]}</DetailValue>
      </View>
    ) : null;

  return (
    <View>
      <View style={[styles.row, styles.header]}>
        <AndroidText style={styles.headerText}>{t("Personal Information")}</AndroidText>
        <CustomTouchableOpacity
          testID={EDataTestId.DEMO_ACCOUNT_COMPLETION_MODAL_COPY}
          style={styles.copy}
          onPress={() => void copyToClipboard(copiedDetailsOf(account))}
        >
          <AndroidText style={styles.headerText}>{t("Copy")}</AndroidText>
        </CustomTouchableOpacity>
      </View>
      {row("Login", <AntDesignIcon name="user" {...glyph} />)}
      {row("Password", <MaterialIconsIcon name="lock-outline" {...glyph} />)}
      {row("View Only Password", <MaterialIconsIcon name="lock-outline" {...glyph} />)}
      {row("Name", <AntDesignIcon name="user" {...glyph} />)}
      {row("Leverage", <MaterialIconsIcon name="groups" {...glyph} />)}
      {row("Deposit", <IoniconsIcon name="logo-usd" {...glyph} />)}
    </View>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  row: {
    minHeight: convertSize(44),
    flexDirection: "row",
    alignItems: "center",
    columnGap: convertSize(10),
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
    backgroundColor: colors.background[0],
  },
  header: { justifyContent: "space-between", backgroundColor: colors.background[1] },
  headerText: { ...textStyles.body, color: colors.text[1] },
  copy: { minWidth: 44, minHeight: 44, alignItems: "flex-end", justifyContent: "center" },
  label: { maxWidth: "48%", ...textStyles.body },
}));

import type { ReactNode } from "react";

import { convertSize } from "../../core/device";
import { isRTL } from "../../core/language/language";
import { AndroidText } from "../../ui/text/AndroidText";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { MaterialIconsIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { textStyles } from "../../ui/text/textStyles";

interface AccountOverviewSettingSelectorProps {
  icon: ReactNode;
  title: string;
  /** What is set now. */
  value?: string;
  testID: string;
  onPress: () => void;
}

/** A row of Settings. */
export function AccountOverviewSettingSelector({
  icon,
  title,
  value,
  testID,
  onPress,
}: AccountOverviewSettingSelectorProps) {
  const styles = useStyles();
  return (
    <CustomTouchableOpacity testID={testID} style={styles.row} onPress={onPress}>
      {icon}
      <AndroidText style={styles.title}>{title}</AndroidText>
      {value && <AndroidText style={styles.value}>{value}</AndroidText>}
      <MaterialIconsIcon
        name={isRTL() ? "arrow-back-ios" : "arrow-forward-ios"}
        size={12}
        style={styles.chevron}
      />
    </CustomTouchableOpacity>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  row: {
    height: convertSize(50),
    flexDirection: "row",
    alignItems: "center",
    gap: convertSize(14),
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
    backgroundColor: colors.background[0],
  },
  title: { flex: 1, ...textStyles.body, fontWeight: "500" },
  value: { color: colors.text[2], ...textStyles.bodySmall },
  chevron: { color: colors.text[2] },
}));

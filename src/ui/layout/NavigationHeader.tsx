import { memo } from "react";
import type { ReactNode } from "react";
import { View } from "react-native";

import { convertSize } from "../../core/device";
import { isRTL } from "../../core/language/language";
import { t } from "../../core/language/translation";
import { goBack } from "../../core/navigation";
import { CustomTouchableOpacity } from "../buttons/CustomTouchableOpacity";
import { MaterialIconsIcon } from "../Icon";
import { createStyles } from "../styles";
import { EDataTestId } from "../testIds";
import { AndroidText } from "../text/AndroidText";
import { textStyles } from "../text/textStyles";

export interface NavigationHeaderProps {
  /** An element is shown as it is. */
  title?: ReactNode;
  /** Actions at the end of the row. */
  suffix?: ReactNode;
  /** In points: the room that a long title must leave them, their padding included. */
  suffixMinWidth?: number;
  bordered?: boolean;
  /** The header keeps the screen's side paddings itself. */
  autoPadding?: boolean;
  isBackButtonEnabled?: boolean;
  onBack?: () => void;
  titleTestId?: string;
}

/** Of both sides: on phones, what is left of the row is shared out beyond their least widths. */
const SIDE_WIDTH = convertSize(52);

export const NavigationHeader = memo(function NavigationHeader({
  title,
  suffix,
  suffixMinWidth = 0,
  bordered = false,
  autoPadding = false,
  isBackButtonEnabled = true,
  onBack = goBack,
  titleTestId,
}: NavigationHeaderProps) {
  const styles = useStyles();
  return (
    <View style={[styles.header, bordered && styles.bordered]}>
      <View style={styles.prefix}>
        {isBackButtonEnabled && (
          <CustomTouchableOpacity
            aria-label={t("Back")}
            testID={EDataTestId.NAVIGATION_BACK_BUTTON}
            hitSlop={autoPadding ? undefined : { left: convertSize(8) }}
            style={[styles.backAction, autoPadding && styles.startPadding]}
            onPress={() => onBack()}
          >
            <MaterialIconsIcon
              name={isRTL() ? "arrow-forward-ios" : "arrow-back-ios"}
              style={styles.icon}
            />
          </CustomTouchableOpacity>
        )}
      </View>
      <View testID={titleTestId} style={styles.title}>
        {typeof title === "string" ? (
          <AndroidText role="heading" numberOfLines={1} style={styles.titleText}>
            {title}
          </AndroidText>
        ) : (
          title
        )}
      </View>
      <View style={[styles.suffix, { minWidth: Math.max(SIDE_WIDTH, suffixMinWidth) }]}>
        <View style={[styles.actions, autoPadding && styles.endPadding]}>{suffix}</View>
      </View>
    </View>
  );
});

const useStyles = createStyles(({ colors, sizes }) => {
  const { basePaddingStart, basePaddingEnd, navigation } = sizes.mobile;
  return {
    header: {
      width: "100%",
      height: navigation.headerHeight,
      flexDirection: "row",
      alignItems: "center",
    },
    bordered: { borderBottomWidth: 1, borderBottomColor: colors.border[0] },
    startPadding: { paddingStart: basePaddingStart },
    // The sides are equally wide, which keeps the title in the middle until it needs their room.
    prefix: { flex: 1, flexDirection: "row", minWidth: SIDE_WIDTH },
    suffix: { flex: 1, flexDirection: "row", justifyContent: "flex-end" },
    actions: { flexShrink: 1, flexDirection: "row", alignItems: "center" },
    // Inside its side, or that would be the wider one.
    endPadding: { paddingEnd: basePaddingEnd },
    backAction: {
      height: navigation.headerHeight,
      justifyContent: "center",
      alignItems: "flex-start",
      paddingEnd: basePaddingEnd,
    },
    icon: { color: colors.text[0] },
    title: { flexShrink: 1 },
    titleText: { ...textStyles.subtitle, fontWeight: "500" },
  };
});

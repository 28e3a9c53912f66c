import { View } from "react-native";
import type { TextProps, ViewProps } from "react-native";

import { convertSize } from "../../core/device";
import { rgba } from "../../core/theme/theme";
import {
  CustomTouchableOpacity,
  type CustomTouchableOpacityProps,
} from "../buttons/CustomTouchableOpacity";
import { createStyles } from "../styles";
import { AndroidText } from "../text/AndroidText";
import { textStyles } from "../text/textStyles";

/** The parts of the small confirmations in the middle of the screen, over a transparent window. */
export function StyledOverlay({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.overlay, style]} />;
}

export function StyledContainer({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.container, style]} />;
}

export function StyledModalHeader({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.header, style]} />;
}

/** An icon and the title's text. */
export function StyledModalHeaderTitle({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.headerTitle, style]} />;
}

export function StyledModalHeaderTitleText({ style, ...rest }: TextProps) {
  const styles = useStyles();
  return <AndroidText role="heading" {...rest} style={[styles.headerTitleText, style]} />;
}

export function StyledHeaderDescriptionText({ style, ...rest }: TextProps) {
  const styles = useStyles();
  return <AndroidText {...rest} style={[styles.headerDescription, style]} />;
}

export function StyledModalContent({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.content, style]} />;
}

export function StyledModalContentText({ style, ...rest }: TextProps) {
  const styles = useStyles();
  return <AndroidText {...rest} style={[styles.contentText, style]} />;
}

/** Two buttons with a `StyledFormActionsDivider` between them. */
export function StyleModalAction({ style, ...rest }: ViewProps) {
  const styles = useStyles();
  return <View {...rest} style={[styles.actions, style]} />;
}

export function StyledFormActionsDivider() {
  const styles = useStyles();
  return <View style={styles.divider} />;
}

/** The "Bulk Close" and "Bulk Delete" links of the order lists. */
export function StyledTradeSuffix({
  assetPage = false,
  style,
  ...rest
}: CustomTouchableOpacityProps & { assetPage?: boolean }) {
  const styles = useStyles();
  return (
    <CustomTouchableOpacity
      hitSlop={{ top: 14, bottom: 14 }}
      {...rest}
      style={[styles.suffix, assetPage && styles.assetPageSuffix, style]}
    />
  );
}

export function StyledBulkCloseText({
  disabled = false,
  style,
  ...rest
}: TextProps & { disabled?: boolean }) {
  const styles = useStyles();
  return (
    <AndroidText
      {...rest}
      style={[styles.bulkClose, disabled && styles.bulkCloseDisabled, style]}
    />
  );
}

const useStyles = createStyles(({ colors }) => ({
  overlay: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: rgba("rgb(0, 0, 0)", 0.4),
  },
  container: {
    minHeight: convertSize(180),
    width: "85%",
    maxWidth: convertSize(330),
    borderRadius: convertSize(4),
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: colors.background[0],
  },
  header: {
    height: convertSize(58),
    marginTop: convertSize(10),
    alignItems: "center",
    justifyContent: "center",
  },
  headerTitle: { flexDirection: "row", alignItems: "center" },
  headerTitleText: {
    margin: convertSize(5),
    ...textStyles.subtitle,
    fontWeight: "bold",
    color: colors.text[0],
  },
  headerDescription: {
    paddingHorizontal: convertSize(10),
    ...textStyles.footnote,
    textAlign: "center",
    color: colors.text[2],
  },
  content: {
    minHeight: convertSize(50),
    padding: convertSize(15),
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
  },
  contentText: {
    paddingHorizontal: convertSize(5),
    ...textStyles.body,
    textAlign: "center",
    color: colors.text[0],
  },
  actions: {
    flexDirection: "row",
    alignSelf: "stretch",
    height: convertSize(40),
    margin: convertSize(10),
  },
  divider: { width: convertSize(10) },
  suffix: { flexDirection: "row", alignItems: "center" },
  assetPageSuffix: { paddingStart: convertSize(10) },
  bulkClose: {
    paddingStart: convertSize(4),
    ...textStyles.caption,
    fontWeight: "500",
    color: colors.primary,
  },
  bulkCloseDisabled: { color: colors.text[2] },
}));

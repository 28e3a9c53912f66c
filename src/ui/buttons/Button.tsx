import { memo } from "react";
import type { ReactNode } from "react";
import { StyleSheet } from "react-native";

import { convertSize } from "../../core/device";
import { useTheme } from "../../core/theme/theme";
import type { EOrderType } from "../../model/order";
import { LoadingSpinner } from "../loading/LoadingSpinner";
import { AndroidText } from "../text/AndroidText";
import { textStyles } from "../text/textStyles";
import { type ButtonVariant, getButtonColors } from "./buttonColors";
import { CustomTouchableOpacity, type CustomTouchableOpacityProps } from "./CustomTouchableOpacity";

export interface ButtonProps extends CustomTouchableOpacityProps {
  /** In design units. */
  height?: number;
  /**
   * Shows a spinner and ignores presses. It arrives one render late: whoever sends an order keeps a
   * flag of its own, set in the first tap.
   */
  loading?: boolean;
  variant?: ButtonVariant;
  /** Takes the colours of buying or selling. */
  orderType?: EOrderType;
  showOrderTypeColors?: boolean;
  textColor?: "light" | "default";
  /** Takes its share of the row that it stands in. */
  stretch?: boolean;
  children?: ReactNode;
}

export const Button = memo(function Button({
  height = 46,
  loading = false,
  variant = "default",
  disabled = false,
  orderType,
  textColor,
  showOrderTypeColors = true,
  stretch = false,
  children,
  style,
  onPress,
  ...rest
}: ButtonProps) {
  const { theme } = useTheme();
  const colors = getButtonColors(theme.colors, {
    variant,
    disabled,
    orderType,
    showOrderTypeColors,
    textColor,
  });
  const label = typeof children === "string" ? children : undefined;

  return (
    <CustomTouchableOpacity
      aria-label={label}
      aria-busy={loading}
      aria-disabled={disabled}
      {...rest}
      disabled={disabled}
      onPress={loading ? undefined : onPress}
      style={[
        styles.frame,
        { height: convertSize(height), backgroundColor: colors.background },
        colors.border != null && { borderWidth: 1, borderColor: colors.border },
        stretch && styles.stretch,
        style,
      ]}
    >
      {loading ? (
        <LoadingSpinner size={convertSize(28)} color={colors.spinner} />
      ) : label == null ? (
        children
      ) : (
        <AndroidText numberOfLines={2} style={[styles.label, { color: colors.label }]}>
          {label}
        </AndroidText>
      )}
    </CustomTouchableOpacity>
  );
});

const styles = StyleSheet.create({
  frame: { alignItems: "center", justifyContent: "center", borderRadius: 4, paddingHorizontal: 8 },
  // Side by side on a small phone, each point decides whether a word fits into its line.
  stretch: { flex: 1, width: "100%", paddingHorizontal: 4 },
  label: { ...textStyles.body, fontWeight: "500", textAlign: "center" },
});

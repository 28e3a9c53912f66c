import { memo } from "react";
import { TouchableOpacity } from "react-native";
import type { TouchableOpacityProps } from "react-native";

import { HitArea } from "../../platform/hitSlop";
import { DEFAULT_TOUCH_ACTIVE_OPACITY } from "../sizes";

export interface CustomTouchableOpacityProps extends TouchableOpacityProps {
  /** One that phones and browsers both know. */
  role?:
    | "button"
    | "checkbox"
    | "combobox"
    | "link"
    | "menuitem"
    | "none"
    | "radio"
    | "switch"
    | "tab";
}

/**
 * What can be tapped. It counts as a button; give it a `role` if it's something else, and an
 * `aria-label` if it holds no text. Small ones get `hitSlop={hitSlopFor(size)}`.
 */
export const CustomTouchableOpacity = memo(function CustomTouchableOpacity({
  activeOpacity = DEFAULT_TOUCH_ACTIVE_OPACITY,
  role = "button",
  hitSlop,
  children,
  ...rest
}: CustomTouchableOpacityProps) {
  return (
    <TouchableOpacity
      accessibilityRole={role}
      hitSlop={hitSlop}
      activeOpacity={activeOpacity}
      {...rest}
    >
      {hitSlop != null && <HitArea slop={hitSlop} />}
      {children}
    </TouchableOpacity>
  );
});

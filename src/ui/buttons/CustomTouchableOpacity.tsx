import { memo } from "react";
import { StyleSheet, TouchableOpacity, View } from "react-native";
import type { TouchableOpacityProps } from "react-native";

import { DEFAULT_TOUCH_ACTIVE_OPACITY } from "../sizes";

export type CustomTouchableOpacityProps = TouchableOpacityProps;

/**
 * What can be tapped. It counts as a button; give it a `role` if it's something else, and an
 * `aria-label` if it holds no text. Small ones get `hitSlop={hitSlopFor(size)}`.
 */
export const CustomTouchableOpacity = memo(function CustomTouchableOpacity({
  activeOpacity = DEFAULT_TOUCH_ACTIVE_OPACITY,
  hitSlop,
  children,
  ...rest
}: CustomTouchableOpacityProps) {
  return (
    <TouchableOpacity role="button" activeOpacity={activeOpacity} {...rest}>
      {hitSlop != null && <HitArea slop={hitSlop} />}
      {children}
    </TouchableOpacity>
  );
});

/** Browsers know no `hitSlop`: an invisible part that reaches beyond the touchable does there too. */
function HitArea({ slop }: { slop: NonNullable<TouchableOpacityProps["hitSlop"]> }) {
  const reach =
    typeof slop === "number" ? { top: slop, bottom: slop, left: slop, right: slop } : slop;
  return (
    <View
      style={[
        styles.hitArea,
        {
          top: -(reach.top ?? 0),
          bottom: -(reach.bottom ?? 0),
          left: -(reach.left ?? 0),
          right: -(reach.right ?? 0),
        },
      ]}
    />
  );
}

const styles = StyleSheet.create({ hitArea: { position: "absolute" } });

import type { ComponentType } from "react";
import type { TouchableOpacityProps } from "react-native";

export interface HitAreaProps {
  slop: NonNullable<TouchableOpacityProps["hitSlop"]>;
}

/** What a touchable must hold for its `hitSlop` to work. */
export type HitAreaComponent = ComponentType<HitAreaProps>;

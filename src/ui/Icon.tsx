import AntDesign from "@expo/vector-icons/AntDesign";
import Feather from "@expo/vector-icons/Feather";
import Ionicons from "@expo/vector-icons/Ionicons";
import MaterialIcons from "@expo/vector-icons/MaterialIcons";
import { memo } from "react";
import type { ComponentProps } from "react";

import { convertSize } from "../core/device";

const DEFAULT_SIZE = 20;

export type IoniconsIconProps = ComponentProps<typeof Ionicons>;
export type FeatherIconProps = ComponentProps<typeof Feather>;
export type MaterialIconsIconProps = ComponentProps<typeof MaterialIcons>;
export type AntDesignIconProps = ComponentProps<typeof AntDesign>;

/** Load these before the first frame, or icons show as boxes. */
export const iconFonts = {
  ...Ionicons.font,
  ...Feather.font,
  ...MaterialIcons.font,
  ...AntDesign.font,
};

/** An icon says nothing to a screen reader: what it stands for is the label of its touchable. */
const silent = { "aria-hidden": true } as const;

export const IoniconsIcon = memo(function IoniconsIcon({
  size = DEFAULT_SIZE,
  ...rest
}: IoniconsIconProps) {
  return <Ionicons {...silent} {...rest} size={convertSize(size)} />;
});

export const FeatherIcon = memo(function FeatherIcon({
  size = DEFAULT_SIZE,
  ...rest
}: FeatherIconProps) {
  return <Feather {...silent} {...rest} size={convertSize(size)} />;
});

export const MaterialIconsIcon = memo(function MaterialIconsIcon({
  size = DEFAULT_SIZE,
  ...rest
}: MaterialIconsIconProps) {
  return <MaterialIcons {...silent} {...rest} size={convertSize(size)} />;
});

export const AntDesignIcon = memo(function AntDesignIcon({
  size = DEFAULT_SIZE,
  ...rest
}: AntDesignIconProps) {
  return <AntDesign {...silent} {...rest} size={convertSize(size)} />;
});

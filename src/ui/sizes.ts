import { convertSize } from "../core/device";
import { textStyles } from "./text/textStyles";

/** Measures that bordered fields, selectors and sheets share. Converted once, when this loads. */
export const DEFAULT_BORDERED_INPUT_STYLES = {
  height: convertSize(44),
  ...textStyles.bodyLarge,
  paddingStart: convertSize(10),
  paddingEnd: convertSize(10),
  borderRadius: convertSize(4),
  label: {
    ...textStyles.body,
    fontWeight: "500",
    paddingBottom: convertSize(4),
  },
  number: {
    height: convertSize(36),
    ...textStyles.body,
    fontWeight: "500",
    inlineTextFontSize: convertSize(11),
  },
} as const;

export const SMALL_BORDERED_INPUT_STYLES = {
  height: convertSize(36),
  ...textStyles.bodySmall,
} as const;

export const ACTION_SHEET_STYLES = {
  ACTION_BUTTON: { height: convertSize(48), ...textStyles.subtitle },
} as const;

export const DEFAULT_TOUCH_ACTIVE_OPACITY = 0.7;

/** What a finger needs to hit, in points. */
const MINIMUM_TARGET = 44;

/**
 * The `hitSlop` that makes a small touchable, measured in points, large enough to hit. Its
 * neighbours must lie further away than that, or they take each other's taps.
 */
export function hitSlopFor(width: number, height = width) {
  const horizontal = Math.max(0, Math.ceil((MINIMUM_TARGET - width) / 2));
  const vertical = Math.max(0, Math.ceil((MINIMUM_TARGET - height) / 2));
  return { top: vertical, bottom: vertical, left: horizontal, right: horizontal };
}

import { convertSize } from "../../core/device";

const sized = (size: number) => ({ fontSize: convertSize(size) });

/**
 * How far the system's setting enlarges a text: as far as Android's does. iPhones go on to three times
 * the size, where a sum would be cut off and read as another one.
 */
export const LARGEST_FONT_SCALE = 2;

/** The app's sizes of type, from small to large: `label: { ...textStyles.caption, color }`. */
export const textStyles = {
  /** Tags and badges */
  micro: sized(10),
  /** Column heads, times */
  footnote: sized(11),
  /** Labels above figures, error lines */
  caption: sized(12),
  /** Dense rows */
  bodySmall: sized(13),
  body: sized(14),
  /** Fields, rows of settings */
  bodyLarge: sized(15),
  /** Headers, buttons */
  subtitle: sized(16),
  title: sized(18),
  headline: sized(21),
  /** The one figure that a screen is about */
  display: sized(24),
} as const;

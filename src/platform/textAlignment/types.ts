import type { TextStyle } from "react-native";

/**
 * Aligns a text to where lines start in this layout, whatever language the text itself is in, or to
 * where they end.
 */
export type ToLineStart = () => Pick<TextStyle, "textAlign"> | undefined;
export type ToLineEnd = () => Pick<TextStyle, "textAlign">;

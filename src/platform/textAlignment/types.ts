import type { TextStyle } from "react-native";

/** Aligns a text to where lines start in this layout, whatever language the text itself is in. */
export type ToLineStart = () => Pick<TextStyle, "textAlign"> | undefined;

import type { FontSource } from "expo-font";

/** Text faces under the names by which themes ask for them. */
export type TextFaces = Readonly<Record<string, FontSource>>;

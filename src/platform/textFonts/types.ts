import type { FontFile } from "../fonts";

/** Text faces under the names by which themes ask for them. */
export type TextFaces = Readonly<Record<string, FontFile>>;

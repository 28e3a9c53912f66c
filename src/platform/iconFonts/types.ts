import type { FontFile } from "../fonts";

/** Icons that are the characters of a font. */
export interface IconSet<Name extends string> {
  readonly glyphMap: Readonly<Record<Name, string | number>>;
  /** What has to be loaded before the first frame. */
  readonly font: Readonly<Record<string, FontFile>>;
  getFontFamily(): string;
}

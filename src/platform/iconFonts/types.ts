import type { FontFile } from "../fonts";

/** Icons that are the characters of a font. */
export interface IconSet<Name extends string> {
  readonly glyphMap: Readonly<Record<Name, string | number>>;
  /** The font's file by its name. */
  readonly font: Readonly<Record<string, FontFile>>;
  getFontFamily(): string;
}

import type { ThemeFonts } from "../../core/theme/palettes";
import { loadFonts } from "../../platform/fonts";
import { offerVietnamese, textFaces } from "../../platform/textFonts";
import { loadIconFonts } from "../Icon";

/** The faces of a theme, without those that another broker's theme uses. */
const loadTextFonts = (font: ThemeFonts) =>
  loadFonts(
    Object.fromEntries(
      Object.entries(textFaces).filter(([name]) => Object.values(font).includes(name)),
    ),
  );

/** Whichever broker's theme comes. */
export const loadAllTextFonts = () => loadFonts(textFaces);

/** Wait for it before the first frame, or texts jump and icons show as boxes. */
export function loadThemeFonts(font: ThemeFonts) {
  const loading = Promise.all([loadTextFonts(font), loadIconFonts()]);
  offerVietnamese();
  return loading;
}

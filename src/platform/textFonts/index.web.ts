import plexRegular from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-latin-400-normal.woff2";
import plexMedium from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-latin-500-normal.woff2";
import plexRegularVietnamese from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-vietnamese-400-normal.woff2";
import plexMediumVietnamese from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-vietnamese-500-normal.woff2";
import poppinsRegular from "@fontsource/poppins/files/poppins-latin-400-normal.woff2";
import poppinsMedium from "@fontsource/poppins/files/poppins-latin-500-normal.woff2";

import type { OfferVietnamese, TextFaces } from "./types";

/** Latin letters only, an eighth of the size; the browser has faces for all else. */
export const textFaces: TextFaces = {
  "IBM Plex Sans": plexRegular,
  "IBMPlexSans-Regular": plexRegular,
  "IBMPlexSans-Medium": plexMedium,
  Poppins: poppinsRegular,
  "Poppins-Regular": poppinsRegular,
  "Poppins-Medium": poppinsMedium,
};

const vietnameseFaces: TextFaces = {
  "IBM Plex Sans": plexRegularVietnamese,
  "IBMPlexSans-Regular": plexRegularVietnamese,
  "IBMPlexSans-Medium": plexMediumVietnamese,
};

/** The letters of these files, as their makers name them. */
const unicodeRange =
  "U+0102-0103,U+0110-0111,U+0128-0129,U+0168-0169,U+01A0-01A1,U+01AF-01B0,U+0300-0301,U+0303-0304,U+0308-0309,U+0323,U+0329,U+1EA0-1EF9,U+20AB";

/**
 * The Latin files would build these letters from parts, with their tone marks askew. The browser asks
 * the face that was added last first, and fetches it once it shows such a letter.
 */
export const offerVietnamese: OfferVietnamese = () => {
  for (const [name, file] of Object.entries(vietnameseFaces)) {
    document.fonts.add(new FontFace(name, `url("${file}")`, { unicodeRange, display: "swap" }));
  }
};

import plexMedium from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-latin-500-normal.woff2";
import plexRegular from "@fontsource/ibm-plex-sans/files/ibm-plex-sans-latin-400-normal.woff2";
import poppinsMedium from "@fontsource/poppins/files/poppins-latin-500-normal.woff2";
import poppinsRegular from "@fontsource/poppins/files/poppins-latin-400-normal.woff2";
import type { TextFaces } from "./types";

/** Latin letters only, an eighth of the size; the browser has faces for all else. */
export const textFaces: TextFaces = {
  "IBM Plex Sans": plexRegular,
  "IBMPlexSans-Regular": plexRegular,
  "IBMPlexSans-Medium": plexMedium,
  Poppins: poppinsRegular,
  "Poppins-Regular": poppinsRegular,
  "Poppins-Medium": poppinsMedium,
};

import type { FontFile } from "../fonts";

/** Text faces under the names by which themes ask for them. */
export type TextFaces = Readonly<Record<string, FontFile>>;

/** For the faces whose files lack the Vietnamese letters. Call it after these have been added. */
export type OfferVietnamese = () => void;

/** A font file as the bundler names it. */
export type FontFile = string | number;

/**
 * Loads faces by the names that styles give them. Wait for it before the first frame, or texts jump
 * and icons show as boxes. A face that can't be had doesn't keep the app from starting.
 */
export type LoadFonts = (faces: Readonly<Record<string, FontFile>>) => Promise<void>;

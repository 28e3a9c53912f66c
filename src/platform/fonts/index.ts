import { type FontSource, loadAsync } from "expo-font";

/**
 * Loads faces by the names that styles give them. Wait for it before the first frame, or texts jump
 * and icons show as boxes. A face that can't be had doesn't keep the app from starting.
 */
export async function loadFonts(faces: Readonly<Record<string, FontSource>>): Promise<void> {
  await Promise.all(
    Object.entries(faces).map(([name, source]) =>
      loadAsync(name, source).catch((error: unknown) => {
        console.error(`The font ${name} didn't load`, error);
      }),
    ),
  );
}

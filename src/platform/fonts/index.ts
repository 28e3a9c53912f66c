import { loadAsync } from "expo-font";

import type { LoadFonts } from "./types";

export type * from "./types";

export const loadFonts: LoadFonts = async (faces) => {
  await Promise.all(
    Object.entries(faces).map(([name, file]) =>
      loadAsync(name, file).catch((error: unknown) => {
        console.error(`The font ${name} didn't load`, error);
      }),
    ),
  );
};

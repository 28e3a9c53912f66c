import { setStringAsync } from "expo-clipboard";

import type { Clipboard } from "./types";

export type * from "./types";

/** One file for phones and browsers: the kit serves both. */
export const clipboard: Clipboard = {
  copy: (text) => setStringAsync(text).catch(() => false),
};

import { activateKeepAwakeAsync } from "expo-keep-awake";

import type { KeepAwake } from "./types";

export const keepAwake: KeepAwake = () => {
  activateKeepAwakeAsync().catch((error: unknown) => {
    console.warn("The screen may go dark:", error);
  });
};

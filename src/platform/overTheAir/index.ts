import {
  checkForUpdateAsync,
  fetchUpdateAsync,
  isEmbeddedLaunch,
  isEnabled,
  reloadAsync,
  updateId,
} from "expo-updates";

import type { OverTheAir } from "./types";

export type * from "./types";

export const overTheAir: OverTheAir = {
  // A tenant without an update project has the kit switched off, and asking it would throw.
  isUpdateAvailable: async () => isEnabled && (await checkForUpdateAsync()).isAvailable,
  fetchUpdate: async () => (await fetchUpdateAsync()).isNew,
  reload: () => reloadAsync(),
  updateId: isEmbeddedLaunch ? "" : (updateId ?? ""),
};

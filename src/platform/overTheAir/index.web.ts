import type { OverTheAir } from "./types";

export type * from "./types";

/** A page is always the newest there is. */
export const overTheAir: OverTheAir = {
  isUpdateAvailable: async () => false,
  fetchUpdate: async () => false,
  reload: async () => window.location.reload(),
  updateId: "",
};

import { buildSettings } from "../buildSettings";
import type { OverTheAir } from "./types";

export type * from "./types";

const updateOnTrial = () =>
  buildSettings.ENVIRONMENT === "prod" ? undefined : window.marketloomUpdate;

/** A page is always the newest there is. */
export const overTheAir: OverTheAir = {
  isUpdateAvailable: async () => updateOnTrial() !== undefined,
  fetchUpdate: async () => (await updateOnTrial()) ?? false,
  reload: async () => window.location.reload(),
  updateId: "",
};

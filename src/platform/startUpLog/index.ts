import type { StartUpLog } from "./types";

export type * from "./types";

export const logStartUp: StartUpLog = (area, outcome, error) => {
  if (outcome === "success") console.info(`Start-up: ${area}: success`);
  else console.warn(`Start-up: ${area}: error`, error);
};

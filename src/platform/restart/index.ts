import { reloadAppAsync } from "expo";

import type { Restart } from "./types";

export const restart: Restart = () => {
  reloadAppAsync().catch((error: unknown) => console.error("The app didn't restart:", error));
};

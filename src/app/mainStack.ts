import { onDemand } from "./onDemand";

export const MainNavigation = onDemand(
  async () => (await import("./main/MainNavigation")).MainNavigation,
);

import { onDemand } from "../ui/onDemand";

export const MainNavigation = onDemand(
  async () => (await import("./main/MainNavigation")).MainNavigation,
);

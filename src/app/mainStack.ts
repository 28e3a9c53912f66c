import { onDemand } from "./onDemand";

export const MainNavigation = onDemand(async () => {
  const { MainNavigation: Stack } = await import("./main/MainNavigation");
  return Stack;
});

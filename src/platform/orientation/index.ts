import { OrientationLock, lockAsync } from "expo-screen-orientation";
import type { Orientation } from "./types";

export type * from "./types";

const lock = (to: OrientationLock) => {
  lockAsync(to).catch((error: unknown) => console.warn("The screen didn't turn:", error));
};

export const orientation: Orientation = {
  lockToPortrait: () => lock(OrientationLock.PORTRAIT_UP),
  lockToLandscape: () => lock(OrientationLock.LANDSCAPE),
};

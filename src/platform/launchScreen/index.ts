import { hide, preventAutoHideAsync, setOptions } from "expo-splash-screen";
import type { LaunchScreen } from "./types";

export type * from "./types";

export const launchScreen: LaunchScreen = {
  hold() {
    setOptions({ fade: true });
    // It rejects when the screen has gone already, and then there is nothing to hold.
    preventAutoHideAsync().catch(() => false);
  },
  hide,
};

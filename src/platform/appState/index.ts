import { AppState } from "react-native";

import type { AppStateFacility, AppVisibility } from "./types";

export type * from "./types";

// iOS calls an app "inactive" under an incoming call or the app switcher: it is still on screen.
const visibilityOf = (status: string | null | undefined): AppVisibility =>
  status === "background" ? "BACKGROUND" : "FOREGROUND";

/** One file for phones and browsers: there, a hidden page is in the background. */
export const appState: AppStateFacility = {
  get: () => visibilityOf(AppState.currentState),
  isActive: () => AppState.currentState === "active",
  async whenActive() {
    if (appState.isActive()) return;
    await new Promise<void>((resolve) => {
      const subscription = AppState.addEventListener("change", (status) => {
        if (status !== "active") return;
        subscription.remove();
        resolve();
      });
    });
  },
  subscribe(listener) {
    let last = visibilityOf(AppState.currentState);
    const subscription = AppState.addEventListener("change", (status) => {
      const next = visibilityOf(status);
      if (next === last) return;
      last = next;
      listener(next);
    });
    return () => subscription.remove();
  },
  subscribeToReturn(listener) {
    let wasAway = false;
    const subscription = AppState.addEventListener("change", (status) => {
      if (wasAway && status === "active") listener();
      wasAway = status === "inactive" || status === "background";
    });
    return () => subscription.remove();
  },
};

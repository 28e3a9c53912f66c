import type { LaunchScreen } from "./types";

export type * from "./types";

/** A browser shows the page as it comes. */
export const launchScreen: LaunchScreen = { hold() {}, hide() {} };

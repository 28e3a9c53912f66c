import type { SetPageTitle } from "./types";

/** A phone shows the name that the app was built with. */
export const setPageTitle: SetPageTitle = () => {};

import type { Announce } from "./types";

/** A browser reads out what has the role "alert". */
export const announce: Announce = () => {};

import type { ToLineStart } from "./types";

export type * from "./types";

/** Phones do it by themselves. */
export const toLineStart: ToLineStart = () => undefined;

import type { ToLineEnd, ToLineStart } from "./types";

export type * from "./types";

const RIGHT = { textAlign: "right" } as const;

/** Phones do it by themselves. */
export const toLineStart: ToLineStart = () => undefined;

/** Phones take "right" for the left where lines run from right to left. */
export const toLineEnd: ToLineEnd = () => RIGHT;

import type { KeepAwake } from "./types";

/** A page has no business keeping a computer awake. */
export const keepAwake: KeepAwake = () => {};

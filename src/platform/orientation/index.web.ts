import type { Orientation } from "./types";

export type * from "./types";

/** A window has the shape that its owner gives it. */
export const orientation: Orientation = { lockToPortrait() {}, lockToLandscape() {} };

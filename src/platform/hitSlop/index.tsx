import type { HitAreaComponent } from "./types";

/** Phones follow `hitSlop` by themselves. */
export const HitArea: HitAreaComponent = () => null;

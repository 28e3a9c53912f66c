import type { ComponentType, ReactNode } from "react";

/**
 * Closes the screen around it once a finger has swiped in from the edge where lines begin. Android
 * alone needs it: iOS does that for every screen, and browsers keep this gesture for themselves.
 */
export type SwipeBack = ComponentType<{ children: ReactNode }>;

import type { ReactNode } from "react";

export interface LayoutDirection {
  /** Lays the app out from right to left, or not. On phones it shows after the next start. */
  force(rightToLeft: boolean): void;
  /** How this run is laid out, whatever has been forced since its start. */
  isRightToLeft(): boolean;
}

/** Stands around everything that the app draws, and hands the direction down to it. */
export interface DirectedLayoutProps {
  children: ReactNode;
}

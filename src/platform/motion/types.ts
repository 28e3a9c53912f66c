import type { ComponentType } from "react";
import type { ViewProps } from "react-native";

/** Round and round, once a second; or down into its place as it appears. */
export type Motion = "turn" | "arrive";

/** How far above its place a block starts that arrives, in points. */
export const ARRIVAL = 20;

export interface MovingViewProps extends ViewProps {
  motion?: Motion;
}

/**
 * A view that moves without the app's own code running at each frame, and so goes on while that is
 * busy. It also follows the `transition…` properties of its style.
 */
export type MovingView = ComponentType<MovingViewProps>;

import Animated, { type CSSAnimationProperties } from "react-native-reanimated";

import { ARRIVAL, type Motion, type MovingViewProps } from "./types";

export type * from "./types";

const MOTIONS = {
  turn: {
    animationName: {
      from: { transform: [{ rotate: "0deg" }] },
      to: { transform: [{ rotate: "360deg" }] },
    },
    animationDuration: 1000,
    animationIterationCount: "infinite",
    animationTimingFunction: "linear",
  },
  arrive: {
    animationName: { from: { transform: [{ translateY: -ARRIVAL }] } },
    animationDuration: 100,
  },
} satisfies Record<Motion, CSSAnimationProperties>;

export const MovingView = ({ motion, style, ...rest }: MovingViewProps) => (
  <Animated.View {...rest} style={[style, motion && MOTIONS[motion]]} />
);

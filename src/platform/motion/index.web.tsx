import { use } from "react";
import { StyleSheet, View } from "react-native";

import { IsCovered } from "../navigators/isCovered";
import { ARRIVAL, type Motion, type MovingViewProps } from "./types";

export type * from "./types";

/** Within keyframes, values are the browser's own. */
const motions: Record<Motion, object> = {
  turn: {
    animationKeyframes: {
      from: { transform: "rotate(0deg)" },
      to: { transform: "rotate(360deg)" },
    },
    animationDuration: "1s",
    animationIterationCount: "infinite",
    animationTimingFunction: "linear",
  },
  arrive: {
    animationKeyframes: { from: { transform: `translateY(-${ARRIVAL}px)` } },
    animationDuration: "100ms",
  },
};
// Keyframes become rules of the page, which only styles made beforehand can.
const styles = StyleSheet.create(motions);

export function MovingView({ motion, style, ...rest }: MovingViewProps) {
  // A spinner that nobody sees would keep the browser drawing frames, for which each touch waits.
  const isStill = use(IsCovered) && motion === "turn";
  return <View {...rest} style={[style, motion && !isStill && styles[motion]]} />;
}

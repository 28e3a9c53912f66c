import { useState } from "react";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";

import { isRTL } from "../../../core/language/language";
import { MovingView } from "../../../platform/motion";

interface MarqueeProps {
  /** Milliseconds, as is the delay. */
  duration: number;
  delay: number;
  /** Without it the line stands at its start. */
  isMoving: boolean;
  /** How the line is written, which may not be how the app is laid out. */
  readsRightToLeft: boolean;
  children: ReactNode;
}

const GAP = 50;
/** More than any line needs, so that none is wrapped or cut. */
const TRACK_WIDTH = 30_000;

/**
 * A line that is too long for its frame passes through it once. Its copy follows it, so that the pass
 * ends as it began. The platform moves it: no code of the app runs for its frames.
 */
export function Marquee(props: MarqueeProps) {
  const { duration, delay, isMoving, readsRightToLeft, children } = props;
  const [frameWidth, setFrameWidth] = useState(0);
  const [lineWidth, setLineWidth] = useState(0);
  const isTooLong = frameWidth > 0 && lineWidth > frameWidth;
  const passes = isMoving && isTooLong;
  const firstWordInSight = isTooLong && readsRightToLeft !== isRTL() && styles.fromOtherSide;
  const distance = (lineWidth + GAP) * (readsRightToLeft ? 1 : -1);
  const pass = {
    transform: [{ translateX: passes ? distance : 0 }],
    transitionProperty: "transform",
    transitionTimingFunction: "linear",
    transitionDuration: `${passes ? duration : 0}ms`,
    transitionDelay: `${passes ? delay : 0}ms`,
  };
  return (
    <View
      style={[styles.frame, firstWordInSight]}
      onLayout={({ nativeEvent }) => setFrameWidth(nativeEvent.layout.width)}
    >
      <View style={[styles.track, firstWordInSight]}>
        <MovingView style={[styles.lines, pass]}>
          <View onLayout={({ nativeEvent }) => setLineWidth(nativeEvent.layout.width)}>
            {children}
          </View>
          {passes && <View aria-hidden>{children}</View>}
        </MovingView>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: "hidden" },
  track: { width: TRACK_WIDTH, alignItems: "flex-start" },
  fromOtherSide: { alignItems: "flex-end" },
  lines: {
    flexDirection: "row",
    gap: GAP,
  },
});

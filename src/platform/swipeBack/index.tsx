import { useNavigation, useRoute } from "@react-navigation/native";
import { BackHandler, Platform, StyleSheet, View } from "react-native";
import { GestureDetector, usePanGesture } from "react-native-gesture-handler";

import { snapPointAfter } from "../dragging/snapPoints";
import { layoutDirection } from "../layoutDirection";
import type { SwipeBack as Component } from "./types";

/** Where a swipe begins, in points from the screen's edge. */
const EDGE = 32;
/** More than lists need before they scroll, which ends this gesture. */
const SLOP = 16;
/** How far a swipe goes, its momentum included, in points. */
const REACH = 100;
/** Milliseconds within which the system tells of the same swipe, if it does. */
const ECHO = 300;

/** After a quick flick the system comes too late to take the touch over, and still goes back itself. */
function ignoreEcho() {
  const echo = BackHandler.addEventListener("hardwareBackPress", () => {
    echo.remove();
    return true;
  });
  setTimeout(() => echo.remove(), ECHO);
}

const EdgeSwipe: Component = ({ children }) => {
  const navigation = useNavigation();
  const isMirrored = layoutDirection.isRightToLeft();
  const inwards = isMirrored ? -1 : 1;
  const gesture = usePanGesture({
    testID: `swipe-back-${useRoute().name}`,
    disableReanimated: true,
    hitSlop: isMirrored ? { right: 0, width: EDGE } : { left: 0, width: EDGE },
    activeOffsetX: inwards * SLOP,
    failOffsetY: [-SLOP, SLOP],
    onDeactivate({ canceled, translationX, velocityX }) {
      const [travelled, velocity] = [inwards * translationX, inwards * velocityX];
      const isComplete = snapPointAfter(0, travelled, velocity, [0, REACH], REACH) === REACH;
      // The system may take the touch over for its own way back, and a closing screen still feels touches.
      if (!isComplete || canceled || !navigation.isFocused()) return;
      navigation.goBack();
      ignoreEcho();
    },
  });
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false} style={styles.screen}>
        {children}
      </View>
    </GestureDetector>
  );
};

export const SwipeBack: Component =
  Platform.OS === "android" ? EdgeSwipe : ({ children }) => children;

const styles = StyleSheet.create({ screen: { flex: 1 } });

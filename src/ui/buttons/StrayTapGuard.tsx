import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useState } from "react";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { StyleProp, ViewStyle } from "react-native";

/** Longer than the pause between the two halves of a double tap. */
const GUARD_MS = 400;

/**
 * For buttons that send an order and may come up under the finger. Each time they are shown they take
 * no touch for a moment: a tap that early was meant for what stood there before.
 */
export function StrayTapGuard(props: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const [isGuarding, setIsGuarding] = useState(true);
  useFocusEffect(
    useCallback(() => {
      const timer = setTimeout(() => setIsGuarding(false), GUARD_MS);
      return () => {
        clearTimeout(timer);
        setIsGuarding(true);
      };
    }, []),
  );
  return (
    <View collapsable={false} style={[props.style, isGuarding && styles.guarding]}>
      {props.children}
    </View>
  );
}

const styles = StyleSheet.create({ guarding: { pointerEvents: "none" } });

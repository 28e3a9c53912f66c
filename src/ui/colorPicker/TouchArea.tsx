import { useState } from "react";
import type { ReactNode } from "react";
import { View } from "react-native";
import type { GestureResponderEvent, StyleProp, ViewStyle } from "react-native";

interface Size {
  width: number;
  height: number;
}

interface TouchAreaProps {
  /** What a screen reader says. */
  value: string;
  /** Points from the area's upper left corner, and never outside of it. */
  onTouch: (x: number, y: number, size: Size) => void;
  style?: StyleProp<ViewStyle>;
  children: (size: Size) => ReactNode;
}

/** Follows a finger from where it is put down, and tells its content how large it is. */
export function TouchArea({ value, onTouch, style, children }: TouchAreaProps) {
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  const follow = ({ nativeEvent: { locationX, locationY } }: GestureResponderEvent) =>
    onTouch(
      Math.min(Math.max(locationX, 0), size.width),
      Math.min(Math.max(locationY, 0), size.height),
      size,
    );
  return (
    <View
      role="slider"
      aria-label={value}
      style={style}
      onLayout={({ nativeEvent: { layout } }) => setSize(layout)}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={follow}
      onResponderMove={follow}
    >
      <View style={{ flex: 1, pointerEvents: "none" }}>{size.width > 0 && children(size)}</View>
    </View>
  );
}

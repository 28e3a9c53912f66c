import { useCallback, useEffect, useRef } from "react";
import type { ComponentRef } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";

import { columnsOf, turnColumn, type WheelColumn } from "./columns";
import type { DateWheelProps } from "./types";

export { withinLimits } from "./columns";
export type * from "./types";

const ROW = 36;
/** Rows above and below the chosen one. */
const AROUND = 2;
/** Milliseconds without movement. */
const STANDS_STILL_AFTER = 150;

/**
 * One wheel for both phones: Android's own pickers come up as dialogs of their own and can't stand in
 * a sheet.
 */
export function DateWheel({
  reading,
  earliest,
  latest,
  mode,
  fontFamily,
  colors,
  onChange,
}: DateWheelProps) {
  const limits = { earliest, latest };
  return (
    <View style={styles.wheel}>
      <View style={[styles.band, { borderColor: colors.border }]} />
      {columnsOf(mode, reading, limits).map((column) => (
        <Column
          key={column.name}
          column={column}
          fontFamily={fontFamily}
          colors={colors}
          onTurn={(index) => onChange(turnColumn(reading, column.name, index, limits))}
        />
      ))}
    </View>
  );
}

interface ColumnProps extends Pick<DateWheelProps, "fontFamily" | "colors"> {
  column: WheelColumn;
  onTurn: (index: number) => void;
}

function Column({ column: { labels, index }, fontFamily, colors, onTurn }: ColumnProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const isHeld = useRef(false);
  /** Whether the wheel is on its way to the reading by itself. */
  const isGuided = useRef(false);
  /** Runs until the wheel stands still. */
  const turning = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** The row in the band. At a limit it differs from the reading while the wheel is turning. */
  const shown = useRef(index);
  const latestIndex = useRef(index);

  const showReading = useCallback(() => {
    if (shown.current === latestIndex.current) return;
    shown.current = latestIndex.current;
    isGuided.current = true;
    scroller.current?.scrollTo({ y: latestIndex.current * ROW, animated: true });
  }, []);

  useEffect(() => {
    latestIndex.current = index;
    if (turning.current === undefined) showReading();
  }, [index, showReading]);

  useEffect(() => () => clearTimeout(turning.current), []);

  const keepTurning = () => {
    clearTimeout(turning.current);
    turning.current = setTimeout(() => {
      if (isHeld.current) return;
      turning.current = undefined;
      isGuided.current = false;
      showReading();
    }, STANDS_STILL_AFTER);
  };

  const hold = (held: boolean) => {
    isHeld.current = held;
    isGuided.current = false;
    keepTurning();
  };

  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    keepTurning();
    if (isGuided.current) return;
    const row = Math.round(nativeEvent.contentOffset.y / ROW);
    const inRange = Math.min(Math.max(row, 0), labels.length - 1);
    if (inRange === shown.current) return;
    shown.current = inRange;
    onTurn(inRange);
  };

  const step = (by: number) => onTurn(Math.min(Math.max(index + by, 0), labels.length - 1));

  return (
    <ScrollView
      ref={scroller}
      nestedScrollEnabled
      showsVerticalScrollIndicator={false}
      snapToInterval={ROW}
      decelerationRate="fast"
      scrollEventThrottle={16}
      contentOffset={{ x: 0, y: index * ROW }}
      contentContainerStyle={styles.rows}
      style={styles.column}
      accessible
      accessibilityRole="adjustable"
      accessibilityValue={{ text: labels[index] }}
      accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
      onAccessibilityAction={({ nativeEvent }) =>
        step(nativeEvent.actionName === "increment" ? 1 : -1)
      }
      onScrollBeginDrag={() => hold(true)}
      onScrollEndDrag={() => hold(false)}
      onScroll={follow}
    >
      {labels.map((label, row) => (
        <Text
          key={label}
          style={[
            styles.label,
            { fontFamily, color: row === index ? colors.text : colors.faintText },
          ]}
        >
          {label}
        </Text>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  wheel: {
    flexDirection: "row",
    // Day, month and year stand in this order in every language.
    direction: "ltr",
    justifyContent: "center",
    height: ROW * (AROUND * 2 + 1),
  },
  band: {
    position: "absolute",
    top: ROW * AROUND,
    left: 0,
    right: 0,
    height: ROW,
    borderTopWidth: 1,
    borderBottomWidth: 1,
  },
  column: { flexGrow: 0, width: 60 },
  rows: { paddingVertical: ROW * AROUND },
  label: { height: ROW, lineHeight: ROW, fontSize: 18, textAlign: "center" },
});

import { useCallback, useRef } from "react";
import type { ComponentRef, ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";

import { isRTL } from "../../core/language/language";
import type { SelectOption } from "../sheets/selectOption";
import { TabOptions } from "./TabOptions";
import { TAB_REACH, TabOptionSelector } from "./TabOptionSelector";

export type TabsSize = "default" | "small" | "xsmall";

/** Heights are in points, label sizes in design units. */
const MEASURES: Record<TabsSize, { height: number; fontSize: number }> = {
  default: { height: 32, fontSize: 14 },
  small: { height: 38, fontSize: 13 },
  xsmall: { height: 36, fontSize: 12 },
};

/** How much of the tab before the selected one stays in sight, in points. */
const PEEK = 64;

export interface TabsProps<Value extends string | number> {
  size?: TabsSize;
  value?: Value;
  options?: readonly SelectOption<Value>[];
  /** Stays at the end while the tabs scroll. */
  suffix?: ReactNode;
  zIndex?: number;
  /** Keeps the screen's side paddings. */
  spaceAware?: boolean;
  borderBottom?: boolean;
  /** A press on the selected tab is reported again. */
  enableReselect?: boolean;
  /** For more tabs than fit: the selected one comes into sight, and those after it with it. */
  followsSelection?: boolean;
  onChange?: (value: Value) => void;
}

export function Tabs<Value extends string | number>({
  size = "default",
  value,
  options = [],
  suffix,
  zIndex = 0,
  spaceAware = false,
  borderBottom = false,
  enableReselect = false,
  followsSelection = false,
  onChange,
}: TabsProps<Value>) {
  const { height, fontSize } = MEASURES[size];
  const choose = useCallback(
    (picked: string | number) => {
      const option = options.find((each) => each.value === picked);
      if (option) onChange?.(option.value);
    },
    [options, onChange],
  );
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const reveal = useCallback(
    (x: number) => scroller.current?.scrollTo({ x: Math.max(0, x - PEEK) }),
    [],
  );
  return (
    <TabOptions
      spaceAware={spaceAware}
      borderBottom={borderBottom}
      style={[{ height }, zIndex !== 0 && { zIndex }]}
    >
      <ScrollView
        ref={scroller}
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroller}
        contentContainerStyle={styles.tabs}
      >
        {options.map((option) => (
          <TabOptionSelector
            key={option.value}
            option={option}
            fontSize={fontSize}
            selected={option.value === value}
            enableReselect={enableReselect}
            onChange={choose}
            // From right to left, each platform counts a scroll offset from another end.
            onSelectedAt={followsSelection && !isRTL() ? reveal : undefined}
          />
        ))}
      </ScrollView>
      {suffix ? <View style={styles.suffix}>{suffix}</View> : null}
    </TabOptions>
  );
}

const styles = StyleSheet.create({
  // Scrolling cuts off what reaches beyond it, and the tabs are hit beyond the strip.
  scroller: { marginVertical: -TAB_REACH },
  tabs: { flexGrow: 1, paddingVertical: TAB_REACH },
  suffix: { flexDirection: "row", alignItems: "center", paddingStart: 8 },
});

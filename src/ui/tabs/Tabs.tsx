import { useCallback } from "react";
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";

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
  underlineSelected?: boolean;
  /** A press on the selected tab is reported again. */
  enableReselect?: boolean;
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
  underlineSelected = true,
  enableReselect = false,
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
  return (
    <TabOptions
      spaceAware={spaceAware}
      borderBottom={borderBottom}
      style={[{ height }, zIndex !== 0 && { zIndex }]}
    >
      <ScrollView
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
            underlineSelected={underlineSelected}
            enableReselect={enableReselect}
            onChange={choose}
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

import { ScrollView } from "react-native";

import { ActionSheetOptionSelector } from "../../ui/sheets/ActionSheetOptionSelector";
import type { SelectOption } from "../../ui/sheets/selectOption";

interface SelectProps<Value extends string> {
  value: Value | undefined;
  options: readonly SelectOption<Value>[];
  /** Not called for the option that is already chosen. */
  onSelect?: (value: Value) => unknown;
}

/** One choice among a screenful. The mark moves only when `value` does. */
export function Select<Value extends string>({ value, options, onSelect }: SelectProps<Value>) {
  return (
    <ScrollView role="radiogroup">
      {options.map((option) => (
        <ActionSheetOptionSelector
          key={option.value}
          option={option}
          value={value}
          onSelect={() => {
            if (option.value !== value) onSelect?.(option.value);
          }}
        />
      ))}
    </ScrollView>
  );
}

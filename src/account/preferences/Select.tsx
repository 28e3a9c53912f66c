import { ScrollView } from "react-native";

import { ActionSheetOptionSelector } from "../../ui/sheets/ActionSheetOptionSelector";
import type { SelectOption } from "../../ui/sheets/selectOption";

interface SelectProps<Value extends string> {
  value: Value | undefined;
  options: readonly SelectOption<Value>[];
  /** Called for each tap. What holds is the owner's to know: `value` may still be the one before. */
  onSelect: (value: Value) => unknown;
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
          onSelect={() => onSelect(option.value)}
        />
      ))}
    </ScrollView>
  );
}

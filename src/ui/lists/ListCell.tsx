import { useFlashListContext } from "@shopify/flash-list";
import { View } from "react-native";
import type { ViewProps } from "react-native";

/**
 * The `CellRendererComponent` of every FlashList. A cell's size may be reported after the list has
 * become shorter than its index, and the list throws when it hears of it.
 */
export function ListCell({ index, onLayout, ...rest }: ViewProps & { index: number }) {
  const list = useFlashListContext();
  return (
    <View
      {...rest}
      onLayout={(event) => {
        if (list?.getRef()?.getLayout(index)) onLayout?.(event);
      }}
    />
  );
}

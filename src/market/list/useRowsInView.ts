import { useCallback, useEffect, useMemo, useRef, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from "react-native";

import { SYMBOL_SELECTOR_ROW_HEIGHT } from "./SymbolRow";

/** A list that hasn't moved for so long rests. */
const REST_MS = 400;

/**
 * Which rows of a symbol list may be seen: all while it moves or hasn't been measured, and while it
 * rests those in its window and one beyond each edge. Hand the two listeners to the list.
 */
export function useRowsInView() {
  const [rows, setRows] = useState<{ first: number; last: number }>();
  const view = useRef({ top: 0, height: 0 });
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(rest.current), []);

  const listeners = useMemo(() => {
    const moveTo = (place: { top?: number; height?: number }) => {
      const { top, height } = Object.assign(view.current, place);
      setRows(undefined);
      clearTimeout(rest.current);
      if (height === 0) return;
      const first = Math.floor(top / SYMBOL_SELECTOR_ROW_HEIGHT) - 1;
      const last = Math.ceil((top + height) / SYMBOL_SELECTOR_ROW_HEIGHT);
      rest.current = setTimeout(() => setRows({ first, last }), REST_MS);
    };
    return {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) =>
        moveTo({ height: nativeEvent.layout.height }),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        moveTo({ top: nativeEvent.contentOffset.y }),
    };
  }, []);

  const isInView = useCallback(
    (index: number) => !rows || (index >= rows.first && index <= rows.last),
    [rows],
  );
  return { isInView, ...listeners };
}

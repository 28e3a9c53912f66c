import type { FlashListRef } from "@shopify/flash-list";
import { useCallback, useEffect, useRef, useState } from "react";

/** A list that hasn't moved for so long rests. */
const REST_MS = 400;

/**
 * Which rows of a FlashList may be seen: all while it moves or hasn't been laid out, and while it rests
 * those in its window and one beyond each edge. Give the list the `ref`, and `onMove` for each scroll
 * and layout.
 */
export function useRowsInView<Item>() {
  const ref = useRef<FlashListRef<Item>>(null);
  const [visible, setVisible] = useState<{ startIndex: number; endIndex: number }>();
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(rest.current), []);

  const onMove = useCallback(() => {
    setVisible(undefined);
    clearTimeout(rest.current);
    // Only the list knows: it rounds each row to whole pixels, which adds up to several rows.
    rest.current = setTimeout(() => setVisible(ref.current?.computeVisibleIndices()), REST_MS);
  }, []);

  const isInView = useCallback(
    (index: number) =>
      !visible || (index >= visible.startIndex - 1 && index <= visible.endIndex + 1),
    [visible],
  );
  return { ref, isInView, onMove };
}

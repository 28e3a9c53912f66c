import type { FlashListRef } from "@shopify/flash-list";
import { useCallback, useEffect, useRef, useState } from "react";

/** A list that hasn't moved for so long rests. */
const REST_MS = 400;
/** While it rests: no event tells of all that changes what is seen. */
const LOOK_AGAIN_MS = 1000;

type Rows = ReturnType<FlashListRef<unknown>["computeVisibleIndices"]>;

const isSame = (one: Rows | undefined, other: Rows | undefined) =>
  one?.startIndex === other?.startIndex && one?.endIndex === other?.endIndex;

/**
 * Which rows of a FlashList may be seen: all while it moves, has other items or hasn't been laid out, and
 * while it rests those in its window and one beyond each edge. Give the list the `ref`, and `onMove` for
 * each scroll and layout. A list without focus isn't looked at.
 */
export function useRowsInView<Item>(items: readonly Item[], focused: boolean) {
  const ref = useRef<FlashListRef<Item>>(null);
  const [visible, setVisible] = useState<Rows>();
  const [laidOut, setLaidOut] = useState(items);
  if (laidOut !== items) {
    setLaidOut(items);
    setVisible(undefined);
  }
  const known = useRef(visible);
  useEffect(() => {
    known.current = visible;
  }, [visible]);
  const nextLook = useRef<ReturnType<typeof setTimeout>>(undefined);
  const lookSoon = useCallback(() => {
    const look = () => {
      // Only the list knows: it rounds each row to whole pixels, which adds up to several rows.
      const now = ref.current?.computeVisibleIndices();
      if (!isSame(now, known.current)) setVisible(now);
      nextLook.current = setTimeout(look, LOOK_AGAIN_MS);
    };
    clearTimeout(nextLook.current);
    nextLook.current = setTimeout(look, REST_MS);
  }, []);
  useEffect(() => {
    if (focused) lookSoon();
    return () => clearTimeout(nextLook.current);
  }, [focused, lookSoon]);

  const onMove = useCallback(() => {
    setVisible(undefined);
    if (focused) lookSoon();
  }, [focused, lookSoon]);

  const isInView = useCallback(
    (index: number) =>
      !visible || (index >= visible.startIndex - 1 && index <= visible.endIndex + 1),
    [visible],
  );
  return { ref, isInView, onMove };
}

import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useRef } from "react";

/**
 * For what a form does with an answer. Navigation acts on whatever route is on top, so the step is
 * taken only while the form is that route: at once, or when it's uncovered again. A form that has
 * closed never takes it.
 */
export function useWhenShown() {
  const isShown = useRef(false);
  const waiting = useRef<() => void>(undefined);

  useFocusEffect(
    useCallback(() => {
      isShown.current = true;
      const step = waiting.current;
      waiting.current = undefined;
      step?.();
      return () => {
        isShown.current = false;
      };
    }, []),
  );

  return (step: () => void) => {
    if (isShown.current) step();
    else waiting.current = step;
  };
}

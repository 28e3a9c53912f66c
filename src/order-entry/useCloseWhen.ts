import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";

import { getCurrentRoute, goBack, useScreenRoute } from "../core/navigation";

/**
 * Closes the calling screen once it has nothing left to do. If another screen lies over it, it waits
 * until it is in front again: a late result never closes a screen that the trader has gone on to.
 */
export function useCloseWhen(isDone: boolean, delayMs = 0) {
  const { name } = useScreenRoute();
  useFocusEffect(
    useCallback(() => {
      if (!isDone) return undefined;
      const timer = setTimeout(() => getCurrentRoute() === name && goBack(), delayMs);
      return () => clearTimeout(timer);
    }, [isDone, delayMs, name]),
  );
}

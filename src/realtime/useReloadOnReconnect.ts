import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";

import { connectionOpened } from "./events";

/**
 * For the screen that is shown: its requests may have failed during an outage, and no message tells
 * what has changed meanwhile. Keep `reload` the same from render to render.
 */
export const useReloadOnReconnect = (reload: () => void) =>
  useFocusEffect(
    useCallback(
      () =>
        connectionOpened.subscribe(({ isReconnect }) => {
          if (isReconnect) reload();
        }),
      [reload],
    ),
  );

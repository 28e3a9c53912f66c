import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";

import { connectionOpened, serverDayStarted } from "./events";

/**
 * For the screen that is shown: its requests may have failed during an outage, and no message tells
 * what has changed meanwhile. The same when a server day begins. Keep `reload` the same from render to
 * render.
 */
export const useReloadOnReconnect = (reload: () => void) =>
  useFocusEffect(
    useCallback(() => {
      const stops = [
        connectionOpened.subscribe(({ isReconnect }) => {
          if (isReconnect) reload();
        }),
        serverDayStarted.subscribe(reload),
      ];
      return () => stops.forEach((stop) => stop());
    }, [reload]),
  );

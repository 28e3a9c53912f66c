import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";

import { connectionOpened, dayFiguresOutdated } from "./events";

/**
 * For the screen that is shown: its requests may have failed during an outage, and no message tells
 * what has changed meanwhile. The same when the day's figures are outdated. Keep `reload` the same
 * from render to render.
 */
export const useReloadWhenMissed = (reload: () => void) =>
  useFocusEffect(
    useCallback(() => {
      const stops = [
        connectionOpened.subscribe(({ isReconnect }) => {
          if (isReconnect) reload();
        }),
        dayFiguresOutdated.subscribe(reload),
      ];
      return () => stops.forEach((stop) => stop());
    }, [reload]),
  );

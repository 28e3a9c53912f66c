import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";

import { connectionOpened } from "../../realtime/events";

/**
 * For the list on screen: no tick tells that a day has begun or a market has closed during an outage.
 * Keep `reload` the same from render to render.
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

import { useEffect, useEffectEvent } from "react";

import { appState } from "../platform/appState";

/** Calls back each time the app returns from the background while the screen is there. */
export function useAppStateHandler({ callBack }: { callBack: () => void }) {
  const returned = useEffectEvent(callBack);
  useEffect(() => {
    let wasAway = false;
    return appState.subscribe((visibility) => {
      if (wasAway && visibility === "FOREGROUND") returned();
      wasAway = visibility === "BACKGROUND";
    });
  }, []);
}

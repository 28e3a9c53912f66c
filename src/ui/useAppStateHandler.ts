import { useEffect, useEffectEvent } from "react";

import { appState } from "../platform/appState";

/** Calls back each time the app becomes active again while the screen is there. */
export function useAppStateHandler({ callBack }: { callBack: () => void }) {
  const returned = useEffectEvent(callBack);
  useEffect(() => appState.subscribeToReturn(() => returned()), []);
}

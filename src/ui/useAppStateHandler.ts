import { useEffect, useEffectEvent } from "react";

import { appState } from "../platform/appState";

/** Calls `callBack` when the user leaves the app and returns while the component is mounted. */
export function useAppStateHandler({ callBack }: { callBack: () => void }) {
  const returned = useEffectEvent(callBack);
  useEffect(() => appState.subscribeToReturn(() => returned()), []);
}

import { useEffect, useEffectEvent } from "react";

import { appState } from "../platform/appState";

/** Calls `callBack` each time the user returns, if the component was mounted when they left. */
export function useAppStateHandler({ callBack }: { callBack: () => void }) {
  const returned = useEffectEvent(callBack);
  useEffect(() => appState.subscribeToReturn(() => returned()), []);
}

import { useEffect, useState } from "react";
import type { ComponentType } from "react";

import { appState } from "../appState";

const isSeen = () => appState.get() === "FOREGROUND";

/**
 * A push can start the app out of sight, and iOS builds its screens then too. They wait for somebody
 * to look, or they would open a connection that nobody closes.
 */
export function MountInForeground({ Root }: { Root: ComponentType }) {
  const [hasBeenSeen, setHasBeenSeen] = useState(isSeen);
  useEffect(() => {
    if (hasBeenSeen) return undefined;
    const look = () => {
      if (isSeen()) setHasBeenSeen(true);
    };
    look();
    return appState.subscribe(look);
  }, [hasBeenSeen]);
  return hasBeenSeen ? <Root /> : null;
}

import { useLayoutEffect } from "react";

import { createEvent } from "../../core/state/event";

let openWindows = 0;

/** A window over the whole screen has opened or closed. */
export const fullWindowsChanged = createEvent();

/** Whatever lies in the app's own window can't be seen: on phones such a window is one of its own. */
export const isCoveredByWindow = () => openWindows > 0;

export function useFullWindow(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return undefined;
    const count = (change: number) => {
      openWindows += change;
      fullWindowsChanged.announce();
    };
    count(1);
    return () => count(-1);
  }, [isOpen]);
}

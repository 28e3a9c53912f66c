import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";

import { EASE_MS } from "../../platform/dragging";

export interface SheetWindowSettings {
  visible: boolean;
  onClose?: (cancelled: boolean) => void;
}

interface Closing {
  timer: ReturnType<typeof setTimeout>;
  /** What the owner wants done once the sheet is gone. */
  followUps: (() => void)[];
}

/**
 * When a sheet's window is up, and when its owner hears of the end. Every close takes the time of the
 * slide-out; then `onClose` comes first, and what the close was for after it, even if the sheet has
 * been taken off the screen meanwhile.
 */
export const useSheetWindow = ({ visible, onClose }: SheetWindowSettings) => {
  const [phase, setPhase] = useState<"unused" | "shown" | "closing" | "hidden">("unused");
  const closing = useRef<Closing>(undefined);
  const isUp = useRef(false);
  const latestOnClose = useRef(onClose);
  useLayoutEffect(() => {
    latestOnClose.current = onClose;
  });

  const close = useCallback((followUp?: () => void) => {
    const more = followUp ? [followUp] : [];
    if (closing.current) {
      closing.current.followUps.push(...more);
      return;
    }
    const finish = () => {
      closing.current = undefined;
      isUp.current = false;
      setPhase("hidden");
      latestOnClose.current?.(more.length === 0);
      for (const followUp of more) followUp();
    };
    closing.current = { timer: setTimeout(finish, EASE_MS), followUps: more };
    if (isUp.current) setPhase("closing");
  }, []);

  /** For whatever is pressed: the second of two quick taps does nothing. */
  const pressToClose = useCallback(
    (followUp?: () => void) => {
      if (!closing.current) close(followUp);
    },
    [close],
  );

  useEffect(() => {
    if (!visible) {
      if (isUp.current) close();
      return;
    }
    if (closing.current) {
      // What it was closed for has been promised to happen.
      if (closing.current.followUps.length > 0) return;
      clearTimeout(closing.current.timer);
      closing.current = undefined;
    }
    isUp.current = true;
    setPhase("shown");
  }, [visible, close]);

  return { phase, close, pressToClose };
};

import { useEffect, useState } from "react";

import { areTradeWritesUnderWay } from "../../core/api/tradeWrites";
import { overTheAir } from "../../platform/overTheAir";
import { isOnFirstScreen } from "./firstScreens";

/** Milliseconds */
const STEP = 250;
const RELOAD_DELAY = 1000;

/** A restart takes the answer from whoever has sent an order. */
const mayRestart = () => isOnFirstScreen() && !areTradeWritesUnderWay();

/**
 * Looks for newer scripts once, and starts the app again on them. If that would come too late, they
 * run at its next start by themselves. Nobody is told of a failure.
 */
export function useOTAUpdateSync() {
  const [hasOTAUpdate, setHasOTAUpdate] = useState(false);
  const [received, setReceived] = useState(0);

  useEffect(() => {
    let progress: ReturnType<typeof setInterval> | undefined;
    let isMounted = true;

    const update = async () => {
      if (!(await overTheAir.isUpdateAvailable()) || !isMounted) return;
      if (!mayRestart()) {
        await overTheAir.fetchUpdate();
        return;
      }
      setHasOTAUpdate(true);
      // Nothing says how much has come. The bar shows that something happens.
      progress = setInterval(
        () => setReceived((percent) => Math.min(99, percent + 10 + 15 * Math.random())),
        STEP,
      );
      if (!(await overTheAir.fetchUpdate())) return;
      await new Promise((resolve) => setTimeout(resolve, RELOAD_DELAY));
      if (!isMounted || !mayRestart()) return;
      clearInterval(progress);
      setReceived(100);
      await overTheAir.reload();
    };

    update()
      .catch((error: unknown) => console.warn("No update:", error))
      .finally(() => {
        clearInterval(progress);
        setHasOTAUpdate(false);
      });
    return () => {
      isMounted = false;
      clearInterval(progress);
    };
  }, []);

  return { hasOTAUpdate, received };
}

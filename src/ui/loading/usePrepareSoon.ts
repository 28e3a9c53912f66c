import { useEffect } from "react";

/** Long enough for a screen to be drawn, and shorter than anyone needs to leave it. */
const PREPARE_DELAY_MS = 200;

/** Fetches the code of what may come next, without holding up the screen that is opening now. */
export function usePrepareSoon(next: { prepare(): void } | undefined) {
  useEffect(() => {
    if (!next) return undefined;
    const timer = setTimeout(() => next.prepare(), PREPARE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [next]);
}

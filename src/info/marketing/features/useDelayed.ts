import { useEffect, useState } from "react";

/** Returns true while the condition is true and has been true for at least `delayMs`. */
export function useDelayed(condition: boolean, delayMs: number) {
  const [hasHeld, setHasHeld] = useState(false);
  useEffect(() => {
    if (!condition) return undefined;
    const timer = setTimeout(() => setHasHeld(true), delayMs);
    return () => {
      clearTimeout(timer);
      setHasHeld(false);
    };
  }, [condition, delayMs]);
  return condition && hasHeld;
}

import { useEffect, useState } from "react";

/** True once the condition has held for that long, and false as soon as it holds no more. */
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

import { useDeferredValue } from "react";
import type { ReactNode } from "react";

/** For screens and whatever else takes long to draw: the tap that opens it is answered first. */
export function DeferredRender({ children }: { children: ReactNode }) {
  const isDue = useDeferredValue(true, false);
  return isDue ? children : null;
}

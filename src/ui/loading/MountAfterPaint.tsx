import { Activity, useState } from "react";
import type { ReactNode } from "react";

import { useValueAfterPaint } from "./useValueAfterPaint";

const NO_VISIT = { number: 0, isOn: false };

/**
 * `when && children` for what is dear to make and to take down, such as a form or a web view: the tap
 * is answered first. Children that are no longer wanted are hidden and lose their effects at once;
 * only their views go later. They never come back: each time there are new ones.
 */
export function MountAfterPaint({ when, children }: { when: boolean; children: ReactNode }) {
  const [visit, setVisit] = useState(NO_VISIT);
  if (visit.isOn !== when) setVisit({ number: visit.number + 1, isOn: when });
  const mounted = useValueAfterPaint(visit, NO_VISIT);
  if (!mounted.isOn) return null;
  return (
    <Activity key={mounted.number} mode={mounted === visit ? "visible" : "hidden"}>
      {children}
    </Activity>
  );
}

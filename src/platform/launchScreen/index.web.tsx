import { useMemo } from "react";

import { launchDrawing } from "./drawing";
import type { LaunchImageProps, LaunchScreen } from "./types";

export type * from "./types";

/** A browser shows the page as it comes. */
export const launchScreen: LaunchScreen = { hold() {}, hide() {} };

/** Part of the page: as a picture of its own, the drawing would come later. */
export function LaunchImage({ width, height }: LaunchImageProps) {
  const drawing = launchDrawing().replace(
    "<svg",
    '<svg width="100%" height="100%" preserveAspectRatio="xMidYMid slice"',
  );
  // React draws it anew for each new record, also with the same text.
  const content = useMemo(() => ({ __html: drawing }), [drawing]);
  return <div role="img" style={{ width, height }} dangerouslySetInnerHTML={content} />;
}

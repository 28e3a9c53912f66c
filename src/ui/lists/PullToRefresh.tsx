import { useState } from "react";

import { convertSize } from "../../core/device";
import { useTheme } from "../../core/theme/theme";
import { dragging, type PullToRefreshProps as PlatformProps } from "../../platform/dragging";

export interface PullToRefreshProps extends Pick<PlatformProps, "style" | "children"> {
  /** Raised by the owner in `onRefresh`, and lowered when the list has been loaded. */
  refreshing: boolean;
  onRefresh: () => void;
}

/** A list's `refreshControl`: the list loads anew when it's pulled down at its top. */
export function PullToRefresh(props: PullToRefreshProps) {
  const { theme } = useTheme();
  const { text, background } = theme.colors;
  return (
    <dragging.PullToRefresh
      {...props}
      color={text[1]}
      backgroundColor={background[1]}
      offset={convertSize(40)}
    />
  );
}

/** The `refreshControl` of a list whose spinner turns until `load` has ended, well or not. */
export function usePullToRefresh(load: () => Promise<unknown>) {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    await Promise.allSettled([load()]);
    setRefreshing(false);
  };
  return <PullToRefresh refreshing={refreshing} onRefresh={() => void refresh()} />;
}

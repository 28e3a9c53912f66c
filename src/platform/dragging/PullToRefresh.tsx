import { RefreshControl } from "react-native";

import type { PullToRefreshProps } from "./types";

export function PullToRefresh({ color, backgroundColor, offset, ...rest }: PullToRefreshProps) {
  return (
    <RefreshControl
      {...rest}
      tintColor={color}
      colors={[color]}
      progressBackgroundColor={backgroundColor}
      progressViewOffset={offset}
    />
  );
}

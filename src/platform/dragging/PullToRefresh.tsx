import { Platform, RefreshControl } from "react-native";

import type { PullToRefreshProps } from "./types";

export function PullToRefresh({ color, backgroundColor, offset, ...rest }: PullToRefreshProps) {
  return (
    <RefreshControl
      {...rest}
      tintColor={color}
      colors={[color]}
      progressBackgroundColor={backgroundColor}
      // On iOS the list makes room for the spinner: further down, it would turn on the first row.
      progressViewOffset={Platform.OS === "android" ? offset : undefined}
    />
  );
}

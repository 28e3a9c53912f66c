import { hide, preventAutoHideAsync, setOptions } from "expo-splash-screen";
import { SvgXml } from "react-native-svg";

import { launchDrawing } from "./drawing";
import type { LaunchImageProps, LaunchScreen } from "./types";

export type * from "./types";

export const launchScreen: LaunchScreen = {
  hold() {
    setOptions({ fade: true });
    // Ignores an error, because it only makes the launch screen disappear too early.
    preventAutoHideAsync().catch(() => false);
  },
  hide,
};

export function LaunchImage({ width, height }: LaunchImageProps) {
  return (
    <SvgXml
      xml={launchDrawing()}
      width={width}
      height={height}
      preserveAspectRatio="xMidYMid slice"
    />
  );
}

import { Image } from "react-native";
import { launchDrawing } from "./drawing";
import type { LaunchImageProps, LaunchScreen } from "./types";

export type * from "./types";

/** A browser shows the page as it comes. */
export const launchScreen: LaunchScreen = { hold() {}, hide() {} };

export function LaunchImage({ width, height }: LaunchImageProps) {
  return (
    <Image
      source={{ uri: `data:image/svg+xml,${encodeURIComponent(launchDrawing())}` }}
      resizeMode="cover"
      style={{ width, height }}
    />
  );
}

import Constants from "expo-constants";
import { colourScheme } from "../colourScheme";

const extra: { launchImage?: Record<"light" | "dark", string> } = Constants.expoConfig?.extra ?? {};

/** The SVG that suits the device's appearance; the app's own colours aren't known yet. */
export const launchDrawing = () => extra.launchImage?.[colourScheme.get()] ?? "<svg/>";

import { appConfig } from "../appConfig";
import { colorScheme } from "../colorScheme";

/** The SVG that suits the device's appearance; the app's own colours aren't known yet. */
export const launchDrawing = () => appConfig.extra?.launchImage?.[colorScheme.get()] ?? "<svg/>";

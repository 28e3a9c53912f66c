import { appConfig } from "../appConfig";
import { colorScheme } from "../colorScheme";

/**
 * Returns the launch image for the device's dark or light mode, because the app's own theme isn't
 * known yet.
 */
export const launchDrawing = () => appConfig.extra?.launchImage?.[colorScheme.get()] ?? "<svg/>";

import { appConfig } from "../appConfig";
import { colorScheme } from "../colorScheme";

/** Returns the launch image for the device's dark or light mode: the app's isn't known yet. */
export const launchDrawing = () => appConfig.extra?.launchImage?.[colorScheme.get()] ?? "<svg/>";

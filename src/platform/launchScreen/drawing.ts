import { appConfig } from "../appConfig";
import { colourScheme } from "../colourScheme";

/** The SVG that suits the device's appearance; the app's own colours aren't known yet. */
export const launchDrawing = () => appConfig.extra?.launchImage?.[colourScheme.get()] ?? "<svg/>";

import { createEvent } from "../core/state/event";

/** Home has come into view: the demo form starts empty at its next visit. */
export const homeScreenShown = createEvent();

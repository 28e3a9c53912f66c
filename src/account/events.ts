import { createEvent } from "../core/state/event";

/** The user has picked another language in Settings, and the broker has been told. */
export const languageChosen = createEvent();

/** The user has asked for everything anew, with the Assets tab's refresh button. */
export const refreshAllRequested = createEvent();

import { createEvent } from "../../core/state/event";

/** The sign-in screen has come into view: forms that it leads to start empty. */
export const loginScreenShown = createEvent();

import { createEvent } from "../../core/state/event";

/**
 * Announced when the login screen is focused, unless it's about to open the sign-up form. The demo
 * account form then resets its values.
 */
export const loginScreenShown = createEvent();

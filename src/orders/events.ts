import { createEvent } from "../core/state/event";

/** Orders have changed, or may have: what the back end has worked out of them is to be read again. */
export const statisticsOutdated = createEvent();

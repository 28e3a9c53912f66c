import { createEvent } from "../../core/state/event";

/**
 * The trader has pulled a list of symbols down. Those who show something around it read anew as well;
 * the list's spinner turns until all work that it's told to wait for has ended.
 */
export const listPulled = createEvent<{ waitFor: (work: Promise<unknown>) => void }>();

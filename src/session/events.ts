import { createEvent } from "../core/state/event";

/**
 * The session works on this account from now on, or has read it again. Comes after `accountChanged`,
 * which only another account causes.
 */
export const accountSelected = createEvent<{ accountId: number }>();

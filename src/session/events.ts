import { createEvent } from "../core/state/event";

/**
 * The session works on this account from now on, or has read it again. Comes after `accountChanged`,
 * which only another account causes.
 */
export const accountSelected = createEvent<{ accountId: number }>();

/**
 * The broker has switched to another account, or may have: requests no longer reach the one that is
 * shown. `accountSelected` follows, or the end of the session.
 */
export const accountLeft = createEvent();

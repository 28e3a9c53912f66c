import { createEvent } from "../core/state/event";
import type { TradingAccountBalances } from "../model/session";
import type { OrderUpdate } from "../model/topic";

/**
 * The connection to the broker is open and all topics are subscribed. What was sent while it was away
 * is lost: after a reconnect, whoever follows a topic reads again what it may have missed.
 */
export const connectionOpened = createEvent<{ isReconnect: boolean }>();

/** No message comes until it's open again. Also announced for each attempt that fails. */
export const connectionLost = createEvent();

/**
 * What counts by the server's day, such as a day's change, is to be read again: the first prices of a
 * new day are there for some symbols on screen. Comes once more for each that follows later.
 */
export const dayFiguresOutdated = createEvent();

/** An order of the selected account was placed, changed, filled or closed, here or elsewhere. */
export const orderChanged = createEvent<OrderUpdate>();

/** New figures of the account with this trader subscription, which may no longer be the selected one. */
export const balanceChanged = createEvent<{
  traderSubscription: string;
  balances: TradingAccountBalances;
}>();

/** The user, the account or all clients of the broker have a new notification. */
export const notificationArrived = createEvent();

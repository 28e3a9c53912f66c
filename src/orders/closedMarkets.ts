import { whenMarketOpens } from "../market/tradeSymbol/marketOpening";
import type { OrderLists } from "./orderLists";

type LiveLists = Pick<OrderLists, "orders" | "pendingOrders">;

interface Owner {
  subscribe(listener: (lists: LiveLists) => void): void;
  refreshEverything(): void;
}

/** Has the lists read again when the market opens for an order that they hold as not closable. */
export function refreshWhenMarketOpens(owner: Owner) {
  let seen: LiveLists | undefined;
  /** The symbols of such orders. */
  let closed = new Set<string>();
  /**
   * Traded, yet not closable: an investor's. Not asked about again until the lists have been emptied,
   * as when the Trade tab is left.
   */
  const opened = new Set<string>();

  owner.subscribe(({ orders, pendingOrders }) => {
    if (orders === seen?.orders && pendingOrders === seen.pendingOrders) return;
    seen = { orders, pendingOrders };
    closed = new Set(
      [...orders, ...pendingOrders].flatMap(({ closable, symbol }) => (closable ? [] : symbol)),
    );
    for (const symbol of opened) if (!closed.delete(symbol)) opened.delete(symbol);
  });

  whenMarketOpens(
    (symbol) => closed.has(symbol),
    ({ symbol }) => {
      opened.add(symbol);
      closed.delete(symbol);
      owner.refreshEverything();
    },
  );
}

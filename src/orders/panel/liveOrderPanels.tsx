import { useEffect, useRef } from "react";

import { t } from "../../core/language/translation";
import { EDataTestId } from "../../ui/testIds";
import { useAppStateHandler } from "../../ui/useAppStateHandler";
import type { LiveListName } from "../orderLists";
import { orderService, useOrderWithKeys } from "../orders";
import { OrderPendingOrderItemDetailed } from "../pending/OrderPendingOrderItemDetailed";
import { SymbolOrdersPendingOptionItem } from "../pending/SymbolOrdersPendingOptionItem";
import { OrderOpenOrderItemDetailed } from "../positions/OrderOpenOrderItemDetailed";
import { SymbolOrdersOpenOptionItem } from "../positions/SymbolOrdersOpenOptionItem";
import { OrderList } from "../rows/OrderList";
import type { OrderTabProps } from "../rows/OrderList";

/**
 * Fetches the list when its tab is chosen and when the app comes back. An empty one is also fetched
 * when either kind of order changes in number, as one may have become the other.
 */
function useLiveOrders(list: LiveListName) {
  const lists = useOrderWithKeys(["orders", "pendingOrders", "fetchErrors"]);
  const sizes = `${lists.orders.length} ${lists.pendingOrders.length}`;
  const fetchedAt = useRef<string>(undefined);
  useEffect(() => {
    const isEmpty = orderService.context[list].length === 0;
    if (isEmpty || fetchedAt.current === undefined) {
      void orderService.refreshList(list, { withLoader: isEmpty });
    }
    fetchedAt.current = sizes;
  }, [list, sizes]);
  useAppStateHandler({ callBack: () => void orderService.refreshList(list, { withLoader: true }) });
  return lists;
}

// After a failed fetch, "no positions" could be untrue: the failure stands in its place.

export function OpenPositionsPanel(tab: OrderTabProps) {
  const { symbol } = tab;
  const { orders, fetchErrors } = useLiveOrders("orders");
  const none = symbol
    ? t("No open positions for {{symbol}}", { symbol })
    : t("No open positions available");
  return (
    <OrderList
      {...tab}
      list="orders"
      orders={orders}
      Row={SymbolOrdersOpenOptionItem}
      Details={OrderOpenOrderItemDetailed}
      sheetTestID={EDataTestId.ASSET_OPEN}
      emptyText={fetchErrors.orders ?? none}
    />
  );
}

export function PendingOrdersPanel(tab: OrderTabProps) {
  const { symbol } = tab;
  const { pendingOrders, fetchErrors } = useLiveOrders("pendingOrders");
  const none = symbol
    ? t("No pending orders for {{symbol}}", { symbol })
    : t("No pending orders available");
  return (
    <OrderList
      {...tab}
      list="pendingOrders"
      orders={pendingOrders}
      Row={SymbolOrdersPendingOptionItem}
      Details={OrderPendingOrderItemDetailed}
      sheetTestID={EDataTestId.ASSET_PENDING}
      emptyText={fetchErrors.pendingOrders ?? none}
    />
  );
}

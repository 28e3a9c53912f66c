import { ETradeFillPolicy } from "../../model/order";
import type {
  BulkCloseOrderEntry,
  DeleteOrderRequest,
  OpenOrder,
  PendingOrder,
} from "../../model/orderRecords";

/** Centroid knows a pending order by its number, not by the text that it shows. */
export const createDeleteOrderParam = (
  { orderId, id, symbol }: PendingOrder,
  isCentroid: boolean,
): DeleteOrderRequest => ({
  orderId: isCentroid && id !== undefined ? String(id) : orderId,
  symbol,
});

/** The whole position. MetaTrader 5 needs a fill policy that the symbol allows. */
export function createCloseMarketOrderParam(order: OpenOrder, isMT5: boolean): BulkCloseOrderEntry {
  const { orderId, symbol, lotSize, fillPolicy, marketFillPolicy = [] } = order;
  if (!isMT5) return { orderId, symbol, lotSize };
  const allowed = marketFillPolicy.find((policy) => policy === fillPolicy) ?? marketFillPolicy[0];
  return { orderId, symbol, lotSize, fillPolicy: allowed ?? ETradeFillPolicy.FOK };
}

import { pricesOf } from "../market/prices/priceStore";
import { checkIsOpenPosition, SELL_ORDER_TYPES } from "../model/order";
import type { OpenOrder } from "../model/orderRecords";

/**
 * The price at which a position would close, or a pending order fill, at this moment. For a press:
 * reading it renders nothing.
 */
export function livePriceOf({
  symbol,
  orderType,
  currentPrice = 0,
}: Pick<OpenOrder, "symbol" | "orderType" | "currentPrice">) {
  const { isLive, liveBuy, liveSell } = pricesOf(symbol).getQuote();
  const isAsk = SELL_ORDER_TYPES.includes(orderType) === checkIsOpenPosition(orderType);
  return (isLive && (isAsk ? liveBuy : liveSell)) || currentPrice;
}

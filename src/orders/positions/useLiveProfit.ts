import { useState } from "react";

import { pricesOf } from "../../market/prices/priceStore";
import { useQuoteValue } from "../../market/prices/quotes";
import type { OpenOrder } from "../../model/orderRecords";
import { profitAt } from "./profit";

/**
 * The broker's figure until the first live price. When prices stop, the last one keeps counting: it's
 * newer than the record, until that is read anew.
 */
export function useLiveProfit(order: OpenOrder) {
  const [overtaken, setOvertaken] = useState<OpenOrder>();
  const { getQuote } = pricesOf(order.symbol);
  const isLive = useQuoteValue(order.symbol, () => getQuote().isLive);
  if (isLive && overtaken !== order) setOvertaken(order);
  return useQuoteValue(order.symbol, (quote) =>
    isLive || overtaken === order ? profitAt(order, quote) : order.profit,
  );
}

import { useState } from "react";

import { pricesOf } from "../../market/prices/priceStore";
import { useQuoteValue } from "../../market/prices/quotes";
import { numberOrDefault } from "../../model/number";
import type { OpenOrder } from "../../model/orderRecords";
import { profitAt } from "./profit";

/**
 * The broker's figure until a live price comes, or one that was read after the record. When prices
 * stop, the last one keeps counting, until the record is read anew.
 */
export function useLiveProfit(order: OpenOrder) {
  const { getQuote } = pricesOf(order.symbol);
  // The record, and what the store had when it came.
  const [start, setStart] = useState(() => ({ order, quote: getQuote(), isOvertaken: false }));
  const isSameRecord = start.order === order;
  const isOvertaken = useQuoteValue(order.symbol, () => {
    const { isLive, liveBuy, liveSell } = getQuote();
    const hasMoved = liveBuy !== start.quote.liveBuy || liveSell !== start.quote.liveSell;
    return isLive || (isSameRecord && (start.isOvertaken || hasMoved));
  });
  if (!isSameRecord || isOvertaken !== start.isOvertaken) {
    setStart({ order, quote: getQuote(), isOvertaken });
  }
  const profit = useQuoteValue(order.symbol, (quote) =>
    isOvertaken ? profitAt(order, quote, NaN) : order.profit,
  );
  const isFeedOutdated = useQuoteValue(order.symbol, (quote) => quote.isOutdated);
  // Without a rate, say, the broker's figure stays while the price goes on.
  const isStuck = Number.isNaN(profit);
  return {
    profit: numberOrDefault(isStuck ? order.profit : profit),
    isOutdated: isFeedOutdated || isStuck,
  };
}

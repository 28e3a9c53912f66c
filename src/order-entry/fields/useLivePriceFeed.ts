import { useIsFocused } from "@react-navigation/native";
import { useEffect } from "react";

import { type GivenPrices, useSymbolTopic } from "../../market/prices/quotes";
import { useOrderFormService } from "./useOrderForm";

/**
 * Hands the symbol's ticks to the form, whose margins, bounds and stops in points follow them. Its
 * caller renders at each tick.
 */
export function useLivePriceFeed(symbol: string, given: GivenPrices) {
  const service = useOrderFormService();
  const isFocused = useIsFocused();
  const quote = useSymbolTopic(symbol, given, isFocused);
  const { liveBuy, liveSell } = quote;
  // Also when the form has been given the symbol's details anew.
  useEffect(
    () => service.setLiveBuySell(symbol, liveBuy, liveSell),
    [service, symbol, liveBuy, liveSell, given, isFocused],
  );
  return quote;
}

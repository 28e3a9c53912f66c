import { useIsFocused } from "@react-navigation/native";
import { useEffect } from "react";

import { type GivenPrices, useSymbolTopic } from "../../market/prices/quotes";
import { useOrderFormService } from "./useOrderForm";

/** Draws nothing: hands the symbol's ticks to the form, whose margins and bounds follow them. */
export function LivePriceFeed({ symbol, given }: { symbol: string; given: GivenPrices }) {
  const service = useOrderFormService();
  const isFocused = useIsFocused();
  const { liveBuy, liveSell } = useSymbolTopic(symbol, given, isFocused);
  // Also when the form has been given the symbol's details anew.
  useEffect(
    () => service.setLiveBuySell(symbol, liveBuy, liveSell),
    [service, symbol, liveBuy, liveSell, given, isFocused],
  );
  return null;
}

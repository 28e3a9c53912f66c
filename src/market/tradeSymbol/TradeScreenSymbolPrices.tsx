import type { SymbolDetails } from "../../model/symbol";
import { TradeScreenFullScreenSymbolPricesFullScreenView } from "./TradeScreenFullScreenSymbolPricesFullScreenView";
import { TradeScreenSymbolPricesDefaultView } from "./TradeScreenSymbolPricesDefaultView";
import { useTradeScreenSymbolPrices } from "./useTradeScreenSymbolPrices";

interface TradeScreenSymbolPricesProps {
  symbolDetails: SymbolDetails;
  /** The chart fills the screen: all figures stand in one line. */
  fullscreen: boolean;
}

/** What the symbol above a chart costs now, and how its day has been. */
export function TradeScreenSymbolPrices(props: TradeScreenSymbolPricesProps) {
  // How a price compares with another symbol's says nothing.
  return <Prices key={props.symbolDetails.symbol} {...props} />;
}

function Prices({ symbolDetails, fullscreen }: TradeScreenSymbolPricesProps) {
  const prices = useTradeScreenSymbolPrices(symbolDetails);
  const View = fullscreen
    ? TradeScreenFullScreenSymbolPricesFullScreenView
    : TradeScreenSymbolPricesDefaultView;
  return <View prices={prices} decimals={symbolDetails.decimal} />;
}

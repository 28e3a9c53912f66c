import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useLayoutEffect } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import {
  EMobileBottomTabRoutes,
  goBack,
  goBackOrCallback,
  navigate,
  useRouteParams,
} from "../../core/navigation";
import { tradeService, useTrade } from "../../market/tradeSymbol/trade";
import { TradeScreenHeader } from "../../market/tradeSymbol/TradeScreenHeader";
import { TradeScreenSymbolPrices } from "../../market/tradeSymbol/TradeScreenSymbolPrices";
import type { SymbolDetails } from "../../model/symbol";
import { orderService } from "../../orders/orders";
import { Loader } from "../../ui/loading/Loader";
import { onDemand } from "../../ui/loading/onDemand";
import { createStyles } from "../../ui/styles";
import { SymbolInvalidScreen } from "./SymbolInvalidScreen";

const TradeScreenSymbolOrders = onDemand(
  async () => (await import("../../orders/panel/TradeScreenSymbolOrders")).TradeScreenSymbolOrders,
);

/** One symbol: the one that the trader has chosen last. Each visit loads it anew. */
export function TradeScreen() {
  const styles = useStyles();
  const { loading, symbol, symbolDetails } = useTrade();
  const backRoute = useRouteParams<"BOTTOM_TAB_TRADE">()?.backRoute;

  useFocusEffect(
    useCallback(() => {
      mixpanelAnalysisService.page.trackPageView(EPage.TRADE);
      if (!tradeService.checkLastFetchedSymbol()) {
        goBackOrCallback(() => navigate(EMobileBottomTabRoutes.INDEX));
      }
      return () => {
        tradeService.reset();
        if (!tradeService.disableTradeScreenReset) orderService.reset();
        tradeService.disableTradeScreenReset = false;
      };
    }, []),
  );

  if (loading) return <Loader colorIndex={1} />;
  return (
    <View style={styles.screen}>
      {symbolDetails ? (
        <>
          {symbol && (
            <TradeScreenHeader
              symbol={symbol.symbol}
              description={symbol.description}
              type={symbol.type}
              status={symbol.status}
              watch={symbol.watch}
              onBack={() => (backRoute ? navigate(backRoute) : goBack())}
              onWatch={() => void tradeService.setWatch()}
            />
          )}
          <TradeScreenSymbolPrices symbolDetails={symbolDetails} />
          <OrdersOfSymbol symbolDetails={symbolDetails} />
        </>
      ) : (
        <SymbolInvalidScreen />
      )}
    </View>
  );
}

function OrdersOfSymbol({ symbolDetails }: { symbolDetails: SymbolDetails }) {
  useLayoutEffect(() => {
    orderService.setIsTradePage(true);
    return () => orderService.setIsTradePage(false);
  }, []);
  return <TradeScreenSymbolOrders symbolDetails={symbolDetails} />;
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

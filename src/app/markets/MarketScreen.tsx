import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useRef } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { useLoadOnFocus } from "../../core/navigation";
import { marketSymbolsService } from "../../market/list/marketSymbols";
import { marketService } from "../../market/market";
import { MarketScreenSymbols } from "../../market/markets/MarketScreenSymbols";
import { createStyles } from "../../ui/styles";
import { MainNavigationHeader } from "../header/MainNavigationHeader";

const loadCategories = () => void marketService.initMarketSymbolCategories();

/** Lists the symbols by category, without those that the user has hidden. */
export function MarketScreen() {
  const styles = useStyles();
  const hasBeenShown = useRef(false);

  useFocusEffect(useCallback(() => mixpanelAnalysisService.page.trackPageView(EPage.MARKETS), []));
  useLoadOnFocus(
    useCallback(() => {
      marketSymbolsService.initMarket(!hasBeenShown.current);
      hasBeenShown.current = true;
    }, []),
  );
  useLoadOnFocus(loadCategories);

  return (
    <View style={styles.screen}>
      <MainNavigationHeader />
      <MarketScreenSymbols />
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect, useRef } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { marketingService } from "../../info/marketing";
import { listPulled } from "../../market/home/events";
import { HomeScreenSymbols } from "../../market/home/HomeScreenSymbols";
import { marketService } from "../../market/market";
import { marketSymbolsService } from "../../market/marketSymbols";
import { EMarketFilter } from "../../model/symbol";
import { createStyles } from "../../ui/styles";
import { MainNavigationHeader } from "../header/MainNavigationHeader";
import { HomeScreenShortcuts } from "./HomeScreenShortcuts";

/** The first thing that a signed-in user sees. */
export function HomeScreen() {
  const styles = useStyles();

  useEffect(() => {
    marketingService.initMobileCarousel();
    marketingService.initMobileBannerDeposit();
    marketingService.initMobileBannerAccountLive();
    marketingService.initMobileBannerAccountDemo();
    return listPulled.subscribe(({ waitFor }) => waitFor(marketingService.softRefresh()));
  }, []);

  const hasBeenShown = useRef(false);
  useFocusEffect(
    useCallback(() => {
      mixpanelAnalysisService.page.trackPageView(EPage.HOME);
      // Markets shares the category, and may have left one.
      marketSymbolsService.setSelectedMarketFilter(EMarketFilter.ALL);
      void marketSymbolsService.initWatchlist(!hasBeenShown.current);
      void marketService.initMarketSymbolCategories();
      hasBeenShown.current = true;
      return () => marketSymbolsService.reset();
    }, []),
  );

  return (
    <View style={styles.screen}>
      <MainNavigationHeader />
      <HomeScreenShortcuts />
      <HomeScreenSymbols simple />
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useEffect } from "react";
import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { marketingService } from "../../info/marketing";
import { EmptyDescription } from "../../ui/EmptyDescription";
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
  }, []);

  useFocusEffect(useCallback(() => mixpanelAnalysisService.page.trackPageView(EPage.HOME), []));

  return (
    <View style={styles.screen}>
      <MainNavigationHeader />
      <HomeScreenShortcuts />
      <EmptyDescription />
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

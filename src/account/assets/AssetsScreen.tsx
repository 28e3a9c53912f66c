import { useIsFocused } from "@react-navigation/native";
import { useEffect, useReducer } from "react";
import { ScrollView, View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { EPage } from "../../analytics/vocabulary";
import { useCompanyAccess } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { useOrderWithKeys } from "../../orders/orders";
import { useReloadWhenMissed } from "../../realtime/useReloadWhenMissed";
import { MountAfterPaint } from "../../ui/loading/MountAfterPaint";
import { createStyles } from "../../ui/styles";
import { useAppStateHandler } from "../../ui/useAppStateHandler";
import { statisticsService } from "../statistics";
import { refreshStatisticsBlock } from "./assetsRefresh";
import { AssetsScreenHeader } from "./AssetsScreenHeader";
import { AssetsScreenStatistics } from "./AssetsScreenStatistics";
import { AssetsScreenDailyPNLChart, AssetsScreenPortfolioChart } from "./statisticsCharts";
import { TopListings } from "./TopListings";

/** The selected account at a glance. */
export function AssetsScreen() {
  const styles = useStyles();
  const isFocused = useIsFocused();
  // A tapped push may switch the account while this tab shows.
  const { accountKey } = useOrderWithKeys(["accountKey"]);
  // The broker already answers for the new account, while the header still names the old one.
  const isBetweenAccounts = accountKey === undefined;
  useAppStateHandler({
    callBack() {
      if (!isBetweenAccounts) refreshStatisticsBlock();
    },
  });

  return (
    <View style={styles.screen}>
      <AssetsScreenHeader />
      <ScrollView>
        <AssetsScreenStatistics />
        <MountAfterPaint when={isFocused}>
          {!isBetweenAccounts && <AssetsWrapper key={accountKey} />}
        </MountAfterPaint>
      </ScrollView>
    </View>
  );
}

/** One visit of the tab. A hidden tab holds no web page and follows no price. */
function AssetsWrapper() {
  useEffect(() => {
    mixpanelAnalysisService.page.trackPageView(EPage.ASSETS);
  }, []);
  // A page that couldn't load during an outage never tries again by itself.
  const [reconnects, countReconnect] = useReducer((count) => count + 1, 0);
  useReloadWhenMissed(countReconnect);
  return <AssetsSections key={reconnects} />;
}

function AssetsSections() {
  const styles = useStyles();
  const { portfolioPieChart } = useCompanyAccess();
  useEffect(() => {
    void statisticsService.fetchProfitStatistics();
    void statisticsService.fetchAssetsStatistics();
    refreshStatisticsBlock();
  }, []);

  return (
    <View style={styles.sections}>
      <AssetsScreenDailyPNLChart />
      <TopListings />
      {portfolioPieChart && <AssetsScreenPortfolioChart />}
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[1] },
  sections: { marginBottom: convertSize(40) },
}));

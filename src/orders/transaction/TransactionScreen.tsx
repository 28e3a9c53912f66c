import { useIsFocused } from "@react-navigation/native";
import { useEffect, useLayoutEffect, useState } from "react";
import { View } from "react-native";

import { companyService } from "../../core/company/company";
import { useRouteParams } from "../../core/navigation";
import { userPreferenceService } from "../../core/preferences";
import { tradeService } from "../../market/tradeSymbol/trade";
import { EAssetsOrderTab } from "../../model/order";
import { appNavigationService } from "../../session/appNavigation";
import { NavigationHeaderBalances } from "../../session/balances/NavigationHeaderBalances";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";
import type { SelectOption } from "../../ui/sheets/selectOption";
import { createStyles } from "../../ui/styles";
import { Tabs } from "../../ui/tabs/Tabs";
import { BulkButtonOfTab } from "../bulk/bulkButtons";
import { orderService } from "../orders";
import { TradeScreenSymbolOrderOptions } from "../panel/TradeScreenSymbolOrderOptions";
import { useOrderTabOptions } from "../panel/useOrderTabOptions";

/** The screen slides in before it draws a list. */
const LIST_DELAY_MS = 200;

/** The account's positions, orders and histories, of all symbols. */
export function TransactionScreen() {
  const styles = useStyles();
  const focused = useIsFocused();
  const options = useOrderTabOptions({ focused });
  const [selectedTab, setSelectedTab] = useSelectedTab(options);
  const [isReady, setIsReady] = useState(false);

  useLayoutEffect(() => {
    void companyService.init();
    // Whether CLOSE asks first mustn't depend on which screens were visited before.
    void userPreferenceService.getOCTUserPreference();
    tradeService.reset();
    orderService.reset();
    orderService.showLoaders();
  }, []);

  useEffect(() => {
    if (!focused) return undefined;
    const timer = setTimeout(() => setIsReady(true), LIST_DELAY_MS);
    return () => clearTimeout(timer);
  }, [focused]);

  return (
    <View style={styles.screen}>
      <NavigationHeader autoPadding title={<NavigationHeaderBalances />} />
      <Tabs
        size="small"
        spaceAware
        borderBottom
        followsSelection
        zIndex={1}
        value={selectedTab}
        options={options}
        suffix={<BulkButtonOfTab tab={selectedTab} assetPage />}
        onChange={setSelectedTab}
      />
      {isReady && (
        <TradeScreenSymbolOrderOptions
          selectedTab={selectedTab}
          showSummary={selectedTab === EAssetsOrderTab.ORDER_HISTORY}
          navigateToTrade
        />
      )}
    </View>
  );
}

/** The tab that the route names, also when it's opened again; else that of the order edited last. */
function useSelectedTab(options: readonly SelectOption<EAssetsOrderTab>[]) {
  const params = useRouteParams<"TRANSACTION">();
  const [followed, setFollowed] = useState(params);
  const [tab, setTab] = useState(
    params?.defaultTab ??
      appNavigationService.context.transactionSelectedTab ??
      EAssetsOrderTab.OPEN_POSITION,
  );
  if (params !== followed) {
    setFollowed(params);
    if (params?.defaultTab) setTab(params.defaultTab);
  }
  // A push may bring an account of the broker's other MetaTrader, which has other histories.
  const isOffered = options.some(({ value }) => value === tab);
  const [, , history] = options;
  return [isOffered ? tab : (history?.value ?? tab), setTab] as const;
}

const useStyles = createStyles(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
}));

import { useFocusEffect, useIsFocused } from "@react-navigation/native";
import { useEffect, useMemo } from "react";

import { t } from "../../core/language/translation";
import { EMarketFilter } from "../../model/symbol";
import type { SymbolListItem } from "../../model/symbol";
import { useReloadWhenMissed } from "../../realtime/useReloadWhenMissed";
import { Tabs } from "../../ui/tabs/Tabs";
import { EDataTestId } from "../../ui/testIds";
import { categoryTabs } from "../home/categoryTabs";
import { HomeSymbolRows } from "../list/HomeSymbolRows";
import { marketSymbolsService, useMarketSymbolsWithKeys } from "../list/marketSymbols";
import { SymbolOptionsColumns } from "../list/SymbolOptionsColumns";
import { useMarket } from "../market";
import { tradeService } from "../tradeSymbol/trade";
import { MarketScreenSymbolsPreference } from "./preference/MarketScreenSymbolsPreference";

/** One category at a time, with both prices of each symbol. */
export function MarketScreenSymbols() {
  return (
    <>
      <CategoryTabs />
      <SymbolOptionsColumns />
      <CategorySymbols />
    </>
  );
}

/** Apart from the list: they stand still while it loads. */
function CategoryTabs() {
  const { symbolCategories } = useMarket();
  const { selectedMarketFilter } = useMarketSymbolsWithKeys(["selectedMarketFilter"]);
  const options = useMemo(
    () => [FAVOURITES, ...categoryTabs(symbolCategories), ALL],
    [symbolCategories],
  );
  return (
    <Tabs
      size="small"
      spaceAware
      borderBottom
      value={selectedMarketFilter}
      options={options}
      suffix={preference}
      onChange={chooseCategory}
    />
  );
}

/** For so long the list waits for its categories. */
const CATEGORIES_LIMIT_MS = 3000;

const preference = <MarketScreenSymbolsPreference />;
const FAVOURITES = { label: () => t("Favourites"), value: EMarketFilter.FAVOURITES };
const ALL = { label: () => t("All"), value: EMarketFilter.ALL };
const chooseCategory = (filter: EMarketFilter) => marketSymbolsService.setMarketFilter(filter);
const reload = () => marketSymbolsService.initMarket(false);
const leaveLater = () => () => marketSymbolsService.leaveMarket();

function CategorySymbols() {
  const { symbolCategories, marketCategoryLoading } = useMarket();
  const { marketSymbols, loadingMarket, errorMarket, selectedMarketFilter } =
    useMarketSymbolsWithKeys([
      "marketSymbols",
      "loadingMarket",
      "errorMarket",
      "selectedMarketFilter",
    ]);
  const firstChoice =
    symbolCategories.length > 0 ? categoryTabs(symbolCategories)[0]?.value : EMarketFilter.ALL;
  const isAwaited = symbolCategories.length === 0 && marketCategoryLoading;
  useDefaultCategory(selectedMarketFilter, firstChoice, isAwaited ? CATEGORIES_LIMIT_MS : 0);
  // Until there is a choice the list holds all symbols, and would change under the finger.
  const isChoosing = !selectedMarketFilter && firstChoice !== undefined;
  const loading = loadingMarket || isChoosing;
  useFirstSymbolForTradeTab(loading ? undefined : marketSymbols[0]);
  useReloadWhenMissed(reload);
  useFocusEffect(leaveLater);
  return (
    <HomeSymbolRows
      reload={reload}
      symbols={marketSymbols}
      category={selectedMarketFilter}
      loading={loading}
      error={errorMarket}
      swipeable={selectedMarketFilter === EMarketFilter.FAVOURITES}
      testID={EDataTestId.WATCHLIST_LIST_ITEM}
    />
  );
}

/**
 * Without a choice the first category counts, or all symbols where the categories don't come. Home shares
 * the choice and has this screen below it, so nothing is chosen while it shows.
 */
function useDefaultCategory(
  selected: EMarketFilter | undefined,
  firstChoice: EMarketFilter | undefined,
  delayMs: number,
) {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused || selected || !firstChoice) return undefined;
    // Home clears the choice when it's left, which may be after this screen has come.
    const choosing = setTimeout(() => {
      marketSymbolsService.setSelectedMarketFilter(firstChoice);
      marketSymbolsService.filterMarketSymbols();
    }, delayMs);
    return () => clearTimeout(choosing);
  }, [isFocused, selected, firstChoice, delayMs]);
}

/** The Trade tab, opened without a symbol, shows the first of this list. */
function useFirstSymbolForTradeTab(first: SymbolListItem | undefined) {
  const isFocused = useIsFocused();
  useEffect(() => {
    // Once the trader has gone on, the choice is theirs.
    if (!isFocused || !first) return;
    tradeService.setLastFetchedSymbol({ symbol: first.symbol, decimals: first.decimal });
  }, [isFocused, first]);
}

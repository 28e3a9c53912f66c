import { useIsFocused } from "@react-navigation/native";
import { useEffect } from "react";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { useCompanyAccess } from "../../core/company";
import { useTranslation } from "../../core/translation";
import { EMarketFilter, EWatchlistFilter } from "../../model/symbol";
import type { SymbolListItem } from "../../model/symbol";
import { Tabs } from "../../ui/Tabs";
import { EDataTestId } from "../../ui/testIds";
import { useMarket } from "../market";
import { marketSymbolsService, useMarketSymbols } from "../marketSymbols";
import { tradeService } from "../trade";
import { categoryTabs } from "./categoryTabs";
import { HomeSymbolRows } from "./HomeSymbolRows";
import { SymbolOptionsColumns } from "./SymbolOptionsColumns";
import { watchlistTabs } from "./watchlistTabs";

interface HomeScreenSymbolsProps {
  simple?: boolean;
  onSelect?: (symbol: SymbolListItem) => void;
}

/** The lists of Home, which the search shows too while nothing is searched for. */
export function HomeScreenSymbols({ simple, onSelect }: HomeScreenSymbolsProps) {
  // The labels follow the language.
  useTranslation();
  const access = useCompanyAccess();
  const { symbolCategories } = useMarket();
  const { loadingHome, watchlistSymbols, selectedWatchlistFilter, selectedMarketFilter } =
    useMarketSymbols();
  const categories =
    selectedWatchlistFilter === EWatchlistFilter.ALL ? categoryTabs(symbolCategories) : [];
  useFirstSymbolForTradeTab(loadingHome ? undefined : watchlistSymbols[0]);

  const chooseCategory = (tapped: EMarketFilter) => {
    marketSymbolsService.setSelectedMarketFilter(
      tapped === selectedMarketFilter ? EMarketFilter.ALL : tapped,
    );
    void showAll();
  };

  return (
    <>
      <Tabs
        size="small"
        spaceAware
        borderBottom
        value={selectedWatchlistFilter}
        options={watchlistTabs(access)}
        onChange={chooseWatchlist}
      />
      {categories.length > 0 && (
        <Tabs
          size="small"
          spaceAware
          borderBottom
          enableReselect
          value={selectedMarketFilter}
          options={categories}
          onChange={chooseCategory}
        />
      )}
      <SymbolOptionsColumns simple={simple} />
      <HomeSymbolRows
        symbols={watchlistSymbols}
        loading={loadingHome}
        simple={simple}
        testID={EDataTestId.WATCHLIST_LIST_ITEM}
        onSelect={onSelect}
      />
    </>
  );
}

/** All symbols, or those of the selected category. */
const showAll = async () => {
  await marketSymbolsService.setWatchlistAllFilter();
  marketSymbolsService.filterCategorySymbolsInHomeAllSymbolsTab();
};

const chooseWatchlist = (filter: EWatchlistFilter) => {
  mixpanelAnalysisService.page.watchlistClick(filter);
  if (filter === EWatchlistFilter.ALL) void showAll();
  else marketSymbolsService.setWatchlistFilter(filter);
};

/**
 * The Trade tab, opened without a symbol, shows the first of the list that the trader has come from.
 * Home stays there below the search and shares its list: only the one that is seen has a say.
 */
function useFirstSymbolForTradeTab(first: SymbolListItem | undefined) {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused || !first || tradeService.checkLastFetchedSymbol()) return;
    tradeService.setLastFetchedSymbol({ symbol: first.symbol, decimals: first.decimal });
  }, [isFocused, first]);
}

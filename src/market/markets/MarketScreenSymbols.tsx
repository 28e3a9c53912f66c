import { useIsFocused } from "@react-navigation/native";
import { useEffect } from "react";

import { useTranslation } from "../../core/translation";
import { EMarketFilter } from "../../model/symbol";
import type { SymbolListItem } from "../../model/symbol";
import { Tabs } from "../../ui/Tabs";
import { EDataTestId } from "../../ui/testIds";
import { categoryTabs } from "../home/categoryTabs";
import { HomeSymbolRows } from "../home/HomeSymbolRows";
import { SymbolOptionsColumns } from "../home/SymbolOptionsColumns";
import { useMarket } from "../market";
import { marketSymbolsService, useMarketSymbols } from "../marketSymbols";
import { tradeService } from "../trade";
import { MarketScreenSymbolsPreference } from "./preference/MarketScreenSymbolsPreference";

/** One category at a time, with both prices of each symbol. */
export function MarketScreenSymbols() {
  const { t } = useTranslation();
  const { symbolCategories } = useMarket();
  const { marketSymbols, loadingMarket, selectedMarketFilter } = useMarketSymbols();
  const categories = categoryTabs(symbolCategories);
  useDefaultCategory(selectedMarketFilter, categories[0]?.value);
  useFirstSymbolForTradeTab(loadingMarket ? undefined : marketSymbols[0]);

  return (
    <>
      <Tabs
        size="small"
        spaceAware
        borderBottom
        value={selectedMarketFilter}
        options={[
          { label: t("Favourites"), value: EMarketFilter.FAVOURITES },
          ...categories,
          { label: t("All"), value: EMarketFilter.ALL },
        ]}
        suffix={<MarketScreenSymbolsPreference />}
        onChange={(filter) => marketSymbolsService.setMarketFilter(filter)}
      />
      <SymbolOptionsColumns />
      <HomeSymbolRows
        isMarketSymbols
        symbols={marketSymbols}
        loading={loadingMarket}
        swipeable={selectedMarketFilter === EMarketFilter.FAVOURITES}
        testID={EDataTestId.WATCHLIST_LIST_ITEM}
      />
    </>
  );
}

/**
 * Without a choice the first category counts. Home shares the choice and has this screen below it, so
 * nothing is chosen while it shows.
 */
function useDefaultCategory(selected?: EMarketFilter, firstCategory?: EMarketFilter) {
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused || selected || !firstCategory) return undefined;
    // Home clears the choice when it's left, which may be after this screen has come.
    const choosing = setTimeout(() => {
      marketSymbolsService.setSelectedMarketFilter(firstCategory);
      marketSymbolsService.filterMarketSymbols();
    });
    return () => clearTimeout(choosing);
  }, [isFocused, selected, firstCategory]);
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

import { mapSymbolTypeToText } from "../../core/labels";
import { EMarketFilter, symbolTypeToMarketFilter } from "../../model/symbol";
import type { ESymbolType } from "../../model/symbol";
import type { SelectOption } from "../../ui/sheets/selectOption";

/** Types that this version of the app doesn't know, and the broker's "OTHER", have no list. */
const withoutTab: readonly EMarketFilter[] = [EMarketFilter.FAVOURITES, EMarketFilter.OTHERS];

/** One tab for each of the broker's categories, in its order. */
export const categoryTabs = (categories: readonly ESymbolType[]): SelectOption<EMarketFilter>[] =>
  categories
    .map((type) => ({
      label: () => mapSymbolTypeToText(type),
      value: symbolTypeToMarketFilter(type),
    }))
    .filter(({ value }) => !withoutTab.includes(value));

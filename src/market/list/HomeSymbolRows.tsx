import { useIsFocused } from "@react-navigation/native";
import { memo, useState } from "react";

import type { EMarketFilter } from "../../model/symbol";
import { Loader } from "../../ui/loading/Loader";
import { useValueAfterPaint } from "../../ui/loading/useValueAfterPaint";
import { HomeSymbolsRowVirtualizedList, NoSymbolRows } from "./HomeSymbolsRowVirtualizedList";
import type { SymbolListProps } from "./HomeSymbolsRowVirtualizedList";

const List = memo(HomeSymbolsRowVirtualizedList);

/**
 * A list of symbols with live prices, or why there's none. A tap on a tab is answered before the rows
 * are drawn.
 */
export function HomeSymbolRows({
  loading,
  symbols,
  category,
  error,
  ...rest
}: SymbolListProps & Load) {
  const focused = useValueAfterPaint(useIsFocused());
  const latest = useNumberedLoad({ loading, symbols, category, error });
  const painted = useValueAfterPaint(latest);
  // The spinner has answered the tap: the rows that end it needn't wait.
  const shown = painted.loading ? latest : painted;
  if (shown.loading) return <Loader size={26} colorIndex={2} />;
  if (shown.symbols.length === 0) return <NoSymbolRows reload={rest.reload} text={shown.error} />;
  return <List key={shown.number} {...rest} symbols={shown.symbols} focused={focused} />;
}

interface Load extends Pick<SymbolListProps, "symbols"> {
  loading: boolean;
  category?: EMarketFilter;
  error?: string;
}

/**
 * A load may end before its spinner is drawn. Its rows get a new list all the same: the old one would
 * stay where it was scrolled to. So do the rows of another category: FlashList throws when its first
 * rows give way to fewer before they are drawn.
 */
function useNumberedLoad(newest: Load) {
  const [load, setLoad] = useState({ number: 0, ...newest });
  const { loading, symbols, category, error } = newest;
  const isOtherCategory = load.category !== category;
  const isSame = load.loading === loading && load.symbols === symbols && load.error === error;
  if (isSame && !isOtherCategory) return load;
  const isNewList = loading || isOtherCategory;
  const next = { number: load.number + (isNewList ? 1 : 0), ...newest };
  setLoad(next);
  return next;
}

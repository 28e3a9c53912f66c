import { useIsFocused } from "@react-navigation/native";
import { memo, useState } from "react";

import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { Loader } from "../../ui/loading/Loader";
import { useValueAfterPaint } from "../../ui/loading/useValueAfterPaint";
import { HomeSymbolsRowVirtualizedList } from "./HomeSymbolsRowVirtualizedList";
import type { SymbolListProps } from "./HomeSymbolsRowVirtualizedList";

const List = memo(HomeSymbolsRowVirtualizedList);

/**
 * A list of symbols with live prices, or why there's none. A tap on a tab is answered before the rows
 * are drawn.
 */
export function HomeSymbolRows({
  loading,
  symbols,
  ...rest
}: SymbolListProps & { loading: boolean }) {
  const focused = useValueAfterPaint(useIsFocused());
  const latest = useNumberedLoad(loading, symbols);
  const painted = useValueAfterPaint(latest);
  // The spinner has answered the tap: the rows that end it needn't wait.
  const shown = painted.loading ? latest : painted;
  if (shown.loading) return <Loader size={26} colorIndex={2} />;
  if (shown.symbols.length === 0) return <EmptyDescription />;
  return <List key={shown.number} {...rest} symbols={shown.symbols} focused={focused} />;
}

/**
 * A load may end before its spinner is drawn. Its rows get a new list all the same: the old one would
 * stay where it was scrolled to.
 */
function useNumberedLoad(loading: boolean, symbols: SymbolListProps["symbols"]) {
  const [load, setLoad] = useState({ number: 0, loading, symbols });
  if (load.loading === loading && load.symbols === symbols) return load;
  const next = { number: load.number + (loading ? 1 : 0), loading, symbols };
  setLoad(next);
  return next;
}

import { useIsFocused } from "@react-navigation/native";
import { memo } from "react";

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
  const wasLoading = useValueAfterPaint(loading);
  const paintedSymbols = useValueAfterPaint(symbols);
  // The spinner has answered the tap: the rows that end it needn't wait.
  const rows = wasLoading ? symbols : paintedSymbols;
  if (wasLoading && loading) return <Loader size={26} colorIndex={2} />;
  if (rows.length === 0) return <EmptyDescription />;
  return <List {...rest} symbols={rows} focused={focused} />;
}

import { useIsFocused } from "@react-navigation/native";

import { EmptyDescription } from "../../ui/EmptyDescription";
import { Loader } from "../../ui/Loader";
import { HomeSymbolsRowVirtualizedList } from "./HomeSymbolsRowVirtualizedList";
import type { SymbolListProps } from "./HomeSymbolsRowVirtualizedList";

/** A list of symbols with live prices, or why there's none. */
export function HomeSymbolRows({
  loading,
  symbols,
  ...rest
}: SymbolListProps & { loading: boolean }) {
  const focused = useIsFocused();
  if (loading) return <Loader size={26} colorIndex={2} />;
  if (symbols.length === 0) return <EmptyDescription />;
  return <HomeSymbolsRowVirtualizedList {...rest} symbols={symbols} focused={focused} />;
}

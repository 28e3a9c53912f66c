import { FlashList } from "@shopify/flash-list";
import { memo, useEffect, useReducer } from "react";
import type { ReactElement } from "react";
import { FlatList } from "react-native";
import { createRoot } from "react-dom/client";

import type { SymbolListItem } from "../../src/model/symbol";
import { HomeSymbolsRowVirtualizedList } from "../../src/market/list/HomeSymbolsRowVirtualizedList";
import { notePrices, receivePrice } from "../../src/market/prices/priceStore";
import type { ShownList } from "./shownList";
import { symbols } from "./market";
import { PlainRow, ROW_HEIGHT } from "./PlainRow";
import { bidOf, listen, startOver, takeBid } from "./quotes";

const showElement = (place: HTMLElement, element: ReactElement) => {
  const root = createRoot(place);
  root.render(element);
  return () => root.unmount();
};

/** The list of Home, as traders have it. */
export const ours: ShownList = {
  receive: receivePrice,
  show(place) {
    notePrices(symbols);
    return showElement(place, <HomeSymbolsRowVirtualizedList focused simple symbols={symbols} />);
  },
};

const keyOf = ({ symbol }: SymbolListItem) => symbol;
const useRenderAgain = () => useReducer((count: number) => count + 1, 0);

interface Quoted {
  item: SymbolListItem;
  bid: number;
}

const quoted = new Map<string, Quoted>();
const changed = new Set<string>();
let tellList: (() => void) | undefined;

const RememberedRow = memo(function RememberedRow({ row }: { row: Quoted }) {
  return <PlainRow item={row.item} bid={row.bid} />;
});

const renderRow = ({ item }: { item: Quoted }) => <RememberedRow row={item} />;
const keyOfRow = ({ item }: Quoted) => item.symbol;

function ListToldOncePerFrame() {
  const [, renderAgain] = useRenderAgain();
  useEffect(() => {
    tellList = renderAgain;
    return () => {
      tellList = undefined;
    };
  }, [renderAgain]);
  return <FlashList data={rowsNow()} keyExtractor={keyOfRow} renderItem={renderRow} />;
}

/** The rows as the list wants them: a new list, in which only those with a new price are new. */
function rowsNow() {
  return symbols.map((item) => {
    const known = quoted.get(item.symbol);
    if (known && !changed.delete(item.symbol)) return known;
    const row = { item, bid: bidOf(item.symbol) };
    quoted.set(item.symbol, row);
    return row;
  });
}

/** The list gets its rows anew, at most once a frame. */
export const flashList: ShownList = {
  receive(message) {
    takeBid(message);
    if (message.D) changed.add(message.D.S);
    if (changed.size > 1) return;
    requestAnimationFrame(() => tellList?.());
  },
  show(place) {
    startOver();
    quoted.clear();
    changed.clear();
    return showElement(place, <ListToldOncePerFrame />);
  },
};

function ListeningRow({ item }: { item: SymbolListItem }) {
  const [, renderAgain] = useRenderAgain();
  useEffect(() => listen(item.symbol, renderAgain), [item.symbol, renderAgain]);
  return <PlainRow item={item} bid={bidOf(item.symbol)} />;
}

/** Each row that the list holds renders at each price. */
export const flatList: ShownList = {
  receive: takeBid,
  show(place) {
    startOver();
    return showElement(
      place,
      <FlatList
        data={symbols}
        keyExtractor={keyOf}
        getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
        renderItem={({ item }) => <ListeningRow item={item} />}
      />,
    );
  },
};

import { FlashList } from "@shopify/flash-list";
import { useCallback } from "react";
import { StyleSheet } from "react-native";

import { companyService } from "../../core/company/company";
import type { SymbolListItem } from "../../model/symbol";
import { authService } from "../../session/auth";
import { StretchedScrollView } from "../../ui/layout/StretchedScrollView";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { usePullToRefresh } from "../../ui/lists/PullToRefresh";
import { SymbolsRowSwipeableSelector } from "../../ui/lists/SymbolsRowSwipeableSelector";
import { listPulled } from "../home/events";
import { HomeSymbolRowSelector } from "./HomeSymbolRowSelector";
import { marketSymbolsService } from "./marketSymbols";
import { SYMBOL_SELECTOR_ROW_HEIGHT } from "./SymbolRow";
import { useRowsInView } from "./useRowsInView";

export interface SymbolListProps {
  symbols: SymbolListItem[];
  simple?: boolean;
  /** A swipe takes the symbol out of the favourites. */
  swipeable?: boolean;
  /** Reads the symbols anew, for a pull. */
  reload: () => unknown;
  testID?: string;
  onSelect?: (symbol: SymbolListItem) => void;
}

/** Rows that are ready above and below what is seen. Their prices are subscribed to. */
const READY_ROWS = 5;

/** FlashList would fill its first screen two rows at a time, with a render and a layout for each pair. */
const FIRST_DRAW = { initialDrawBatchSize: 16 };

/**
 * When the symbols are read anew, FlashList would scroll after the one that stood first: that hides a new
 * top gainer, and it tells `onScroll` nothing of it.
 */
const STAY_AT_OFFSET = { disabled: true };

const keyOf = ({ symbol }: SymbolListItem) => symbol;

export function HomeSymbolsRowVirtualizedList({
  symbols,
  simple,
  swipeable = false,
  reload,
  focused,
  testID,
  onSelect,
}: SymbolListProps & { focused: boolean }) {
  const refreshControl = usePullToRefresh(() => reloadScreen(reload));
  const { ref, isInView, onMove } = useRowsInView(symbols, focused);

  const renderItem = useCallback(
    ({ item, index }: { item: SymbolListItem; index: number }) => {
      const row = (
        <HomeSymbolRowSelector
          symbol={item}
          simple={simple}
          focused={focused}
          isInView={isInView(index)}
          testID={testID}
          onSelect={onSelect}
        />
      );
      if (!swipeable) return row;
      return (
        // The list uses its rows again: the next symbol mustn't come up swiped aside.
        <SymbolsRowSwipeableSelector
          key={item.symbol}
          onRemove={() => void marketSymbolsService.setWatch(item.symbol, false)}
        >
          {row}
        </SymbolsRowSwipeableSelector>
      );
    },
    [simple, swipeable, focused, isInView, testID, onSelect],
  );

  return (
    <FlashList
      ref={ref}
      data={symbols}
      keyExtractor={keyOf}
      renderItem={renderItem}
      drawDistance={READY_ROWS * SYMBOL_SELECTOR_ROW_HEIGHT}
      onLayout={onMove}
      onScroll={onMove}
      maintainVisibleContentPosition={STAY_AT_OFFSET}
      decelerationRate={0.2}
      refreshControl={refreshControl}
      overrideProps={FIRST_DRAW}
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
    />
  );
}

/** In place of the rows. Without a text there are none. */
export function NoSymbolRows({
  reload,
  text,
}: Pick<SymbolListProps, "reload"> & { text?: string }) {
  const refreshControl = usePullToRefresh(() => reloadScreen(reload));
  return (
    <StretchedScrollView style={styles.fill} refreshControl={refreshControl}>
      <EmptyDescription text={text} />
    </StretchedScrollView>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

/** Reads everything anew that stands on the list's screen. Failures keep what is shown. */
function reloadScreen(reload: SymbolListProps["reload"]) {
  const work = [companyService.init(), authService.refetch(), reload()];
  listPulled.announce({ waitFor: (more) => work.push(more) });
  return Promise.allSettled(work);
}

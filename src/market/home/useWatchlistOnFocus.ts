import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useRef } from "react";

import { useReloadWhenMissed } from "../../realtime/useReloadWhenMissed";
import { marketSymbolsService } from "../list/marketSymbols";

const reload = () => void marketSymbolsService.initWatchlist(false);

/** The screen that shows the watchlist now. */
let shownBy: object | undefined;

/**
 * For a screen with `HomeScreenSymbols`: each visit begins with the favourites, read anew, and only
 * the first one with a spinner.
 *
 * Home and the search share the list, and the one that opens gets the focus before the other has lost
 * it. So who comes clears what the other has left, and who goes clears only what is still their own.
 */
export function useWatchlistOnFocus() {
  const hasBeenShown = useRef(false);
  useFocusEffect(
    useCallback(() => {
      const visit = {};
      shownBy = visit;
      marketSymbolsService.reset();
      let reloading: ReturnType<typeof setTimeout> | undefined;
      // On the way back the tap is answered first; the start's first price waits for no timer.
      if (hasBeenShown.current) reloading = setTimeout(reload);
      else void marketSymbolsService.initWatchlist(true);
      hasBeenShown.current = true;
      return () => {
        clearTimeout(reloading);
        if (shownBy === visit) marketSymbolsService.reset();
      };
    }, []),
  );
  useReloadWhenMissed(reload);
}

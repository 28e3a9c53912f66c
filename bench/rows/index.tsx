import { allRenders, countRenders, rendersOf } from "./renders";

import { FlashList } from "@shopify/flash-list";

import { themeService } from "../../src/core/theme/theme";
import { HomeSymbolRowSelector } from "../../src/market/list/HomeSymbolRowSelector";
import { HomeSymbolsRowVirtualizedList } from "../../src/market/list/HomeSymbolsRowVirtualizedList";
import { SymbolRowPriceText } from "../../src/market/list/SymbolRowPriceText";
import { loadThemeFonts } from "../../src/ui/text/fonts";
import type { Contestant, Frames, RowsPage } from "../rowsPage";
import { bareRows } from "./bareRows";
import { watchFrames } from "./frames";
import { flashList, flatList, ours } from "./lists";
import { flood, startFeed } from "./market";
import { ROW_HEIGHT } from "./PlainRow";
import type { ShownList } from "./shownList";

const lists: Record<Contestant, ShownList> = { ours, bareRows, flashList, flatList };

/** As high as Home's list: 14 rows. */
const place = document.createElement("div");
place.style.cssText =
  "position:fixed;inset:0 0 auto;height:700px;display:flex;flex-direction:column";
document.body.append(place);

let shown = ours;
let takeAway = () => {};
let stopFeed = () => {};
let endFrames = (): Frames => ({ gaps: [], blank: 0 });

const bench: RowsPage = {
  show(contestant, updatesPerSecond) {
    shown = lists[contestant];
    takeAway = shown.show(place);
    stopFeed = startFeed(updatesPerSecond, shown.receive);
  },
  clear() {
    stopFeed();
    takeAway();
    place.replaceChildren();
  },
  flood: (updates) => flood(updates, shown.receive),
  startFrames() {
    endFrames = watchFrames(place, ROW_HEIGHT);
  },
  endFrames: () => endFrames(),
  async countRenders(milliseconds) {
    let figures = 0;
    const observer = new MutationObserver((changes) => {
      figures += changes.length;
    });
    observer.observe(place, { subtree: true, characterData: true });
    countRenders(true);
    await new Promise((resolve) => setTimeout(resolve, milliseconds));
    const all = allRenders();
    const lists = rendersOf(HomeSymbolsRowVirtualizedList) + rendersOf(FlashList);
    const rows = rendersOf(HomeSymbolRowSelector);
    const cells = rendersOf(SymbolRowPriceText);
    countRenders(false);
    observer.disconnect();
    return { figures, lists, rows, cells, others: all - lists - rows - cells };
  },
};

void loadThemeFonts(themeService.context.theme.font).then(() => Object.assign(window, { bench }));

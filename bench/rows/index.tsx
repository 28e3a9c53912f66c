import { allRenders, countRenders, rendersOf } from "./renders";

import { FlashList } from "@shopify/flash-list";

import { themeService } from "../../src/core/theme";
import { HomeSymbolRowSelector } from "../../src/market/home/HomeSymbolRowSelector";
import { HomeSymbolsRowVirtualizedList } from "../../src/market/home/HomeSymbolsRowVirtualizedList";
import { SymbolRowPriceText } from "../../src/market/home/SymbolRowPriceText";
import { loadThemeFonts } from "../../src/ui/fonts";
import { bareRows } from "./bareRows";
import type { Contestant } from "./contestant";
import { watchFrames } from "./frames";
import type { Frames } from "./frames";
import { flashList, flatList, ours } from "./lists";
import { flood, startFeed } from "./market";
import { ROW_HEIGHT } from "./PlainRow";

const contestants = { ours, bareRows, flashList, flatList } satisfies Record<string, Contestant>;
export type ContestantName = keyof typeof contestants;

/** As high as Home's list: 14 rows. */
const place = document.createElement("div");
place.style.cssText =
  "position:fixed;inset:0 0 auto;height:700px;display:flex;flex-direction:column";
document.body.append(place);

let shown: Contestant | undefined;
let takeAway = () => {};
let stopFeed = () => {};
let endOfFrames: (() => Frames) | undefined;

/** What the bench calls from outside. */
const bench = {
  show(name: ContestantName, updatesPerSecond: number) {
    shown = contestants[name];
    takeAway = shown.show(place);
    stopFeed = startFeed(updatesPerSecond, shown.receive);
  },
  clear() {
    stopFeed();
    takeAway();
    place.replaceChildren();
  },
  flood: (updates: number) => shown && flood(updates, shown.receive),
  startFrames() {
    endOfFrames = watchFrames(place, ROW_HEIGHT);
  },
  endFrames: () => endOfFrames?.(),
  /** How often what has rendered in that time, beside the figures that have changed on screen. */
  async renders(milliseconds: number) {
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

export type Bench = typeof bench;

void loadThemeFonts(themeService.context.theme.font).then(() => Object.assign(window, { bench }));

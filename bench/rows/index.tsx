import { themeService } from "../../src/core/theme/theme";
import { loadThemeFonts } from "../../src/ui/text/fonts";
import type { Contestant, Frames, RowsPage } from "../rowsPage";
import { bareRows } from "./bareRows";
import { watchFrames, watchPace } from "./frames";
import { flashList, flatList, ours } from "./lists";
import { flood, marketMessages, startFeed } from "./market";
import { ROW_HEIGHT } from "./PlainRow";
import { positions } from "./positions";
import type { ShownList } from "./shownList";

const lists: Record<Contestant, ShownList> = { ours, bareRows, flashList, flatList, positions };

/** The list's container, in which 14 price rows fit. */
const place = document.createElement("div");
place.style.cssText =
  "position:fixed;inset:0 0 auto;height:700px;display:flex;flex-direction:column";
document.body.append(place);

let shown = ours;
let takeAway = () => {};
let stopFeed = () => {};
let endFrames = (): Frames => ({ gaps: [], blank: 0, scrolled: 0 });

const bench: RowsPage = {
  show(contestant, updatesPerSecond) {
    shown = lists[contestant];
    takeAway = shown.show(place);
    stopFeed = startFeed(shown.messages ?? marketMessages, updatesPerSecond, shown.receive);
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
  watchPace: (milliseconds) => watchPace(place, milliseconds),
};

void loadThemeFonts(themeService.context.theme.font).then(() => Object.assign(window, { bench }));

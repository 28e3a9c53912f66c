import type { TestBroker } from "../broker/testing.ts";
import { openSymbol } from "../e2e/ticket.ts";
import { candles, untilSeen } from "./sights.ts";
import type { Trader } from "./stage.ts";

/** The account starts without orders in it. */
export const SYMBOL = "AUDUSD";

const TICKS_PER_SECOND = 50;

/** The Trade tab with its chart, and the symbol ticking for longer than any part takes. */
export async function openBusySymbol(trader: Trader) {
  await trader.page.goto("/");
  await openSymbol(trader, SYMBOL);
  await untilSeen(trader.page, [candles(SYMBOL)]);
  const everyMs = 1000 / TICKS_PER_SECOND;
  await trader.broker.control("ticks", { symbol: SYMBOL, everyMs, count: 100_000 });
}

/** Counts the ticks of the symbol that reach the page. Call before it opens. */
export function countTicks({ page }: Trader) {
  let ticks = 0;
  let since = 0;
  page.on("websocket", (socket) =>
    socket.on("framereceived", ({ payload }) => {
      ticks += String(payload).split(`destination:/topic/symbol/standard/${SYMBOL}`).length - 1;
    }),
  );
  return {
    start() {
      [ticks, since] = [0, performance.now()];
    },
    /** Ticks a second since the start. A feed that wasn't running is an error. */
    rate() {
      const rate = Math.round((1000 * ticks) / (performance.now() - since));
      if (rate < 0.8 * TICKS_PER_SECOND) throw new Error(`Only ${rate} ticks a second came`);
      return rate;
    },
  };
}

/** Orders and closes that have reached the broker. */
export async function tradeRequestsAt(broker: TestBroker): Promise<number> {
  return (await broker.ask("GET", "/control/requests?path=/api/trade")).result.length;
}

/** Playwright's search for a text reads the whole page at each try, and leaves it garbage to collect. */
export async function untilPositions({ page }: Trader, count: number) {
  const found = await page.waitForFunction(
    (title) =>
      Array.from(document.querySelectorAll('[role="tab"]')).some(
        (tab) => tab.textContent === title && tab.checkVisibility(),
      ),
    `Open Positions (${count})`,
    { polling: 100 },
  );
  await found.dispose();
}

import { createEvent } from "../../core/state/event";
import { isAllowedToTrade } from "../../model/symbol";
import type { SymbolDetails } from "../../model/symbol";
import { priceChanged } from "../events";
import { symbolDetail } from "../marketAPI";

/** Between two reads of a symbol that is still closed. */
const READ_INTERVAL_MS = 10_000;

const marketOpened = createEvent<SymbolDetails>();
const nextReadAt = new Map<string, number>();

async function askWhetherOpen(symbol: string) {
  const now = performance.now();
  if (now < (nextReadAt.get(symbol) ?? 0)) return;
  nextReadAt.set(symbol, now + READ_INTERVAL_MS);
  const reply = await symbolDetail({ symbol }).catch(() => undefined);
  if (isAllowedToTrade(reply?.result?.status)) marketOpened.announce(reply.result);
}

export const isClosed = (details: SymbolDetails | undefined, symbol: string) =>
  details?.symbol === symbol && !isAllowedToTrade(details.status);

/**
 * Nobody tells that a market has opened, but its prices move again. `take` then gets the details of a
 * symbol that was held as closed. `isHeldClosed` is asked at each new price, so it must be cheap.
 */
export function whenMarketOpens(
  isHeldClosed: (symbol: string) => boolean,
  take: (details: SymbolDetails) => void,
) {
  priceChanged.subscribe(({ symbol }) => {
    if (isHeldClosed(symbol)) void askWhetherOpen(symbol);
  });
  marketOpened.subscribe((details) => {
    if (isHeldClosed(details.symbol)) take(details);
  });
}

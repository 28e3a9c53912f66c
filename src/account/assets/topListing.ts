import { symbolsService } from "../../market/symbols";
import { statisticsOutdated } from "../../orders/events";
import { orderService } from "../../orders/orders";

let isShown = false;

// The profit of a position that was closed elsewhere mustn't run on, now or at the next visit.
statisticsOutdated.subscribe(() => {
  if (isShown) orderService.refreshTopListing();
  else orderService.forgetTopListing();
});

/** Keeps the positions of "My Trades" current, until the returned function is called. */
export function followTopListing() {
  isShown = true;
  void symbolsService.initMarket().then(() => (isShown ? orderService.getTopListing() : undefined));
  return () => {
    isShown = false;
    orderService.leaveTopListing();
  };
}

import type { Result } from "../core/api/result";
import type { LiveOrder, OrderId } from "../model/orderRecords";
import type { LiveListName } from "./orderLists";
import { listOf } from "./orderLists";
import { isOutcomeUnknown, mayStayOpen } from "./tradeResult";

/** A list that is asked for sooner after a change may lack it. The last look at each comes a little later. */
const LIST_LAG_MS = 2500;

interface SizeLeft {
  /** Missing while nobody knows: until the answer has come, and after one that was lost. */
  size?: number;
  since: number;
}

const noSizes = (): Record<LiveListName, Map<OrderId, SizeLeft>> => ({
  orders: new Map(),
  pendingOrders: new Map(),
});

/** What closes and deletions have left of the listed orders, in case the lists don't show it yet. */
export class SizesLeft {
  private sizes = noSizes();
  private readonly listsAsOf: Readonly<Partial<Record<LiveListName, number>>>;

  /** `listsAsOf`: when what each list holds was asked for, by `performance.now()`. */
  constructor(listsAsOf: SizesLeft["listsAsOf"]) {
    this.listsAsOf = listsAsOf;
  }

  /** The orders were another account's. */
  clear() {
    this.sizes = noSizes();
  }

  /**
   * Gives the end of a close or deletion. `sizeAfter` tells what it has left of an order if the broker
   * has carried it out.
   */
  async follow<Order extends LiveOrder, Data>(
    orders: readonly Order[],
    request: Promise<Result<Data>>,
    sizeAfter: (order: Order, data: Data | undefined) => number,
  ) {
    const { sizes } = this;
    const note = (order: Order, size?: number) =>
      sizes[listOf(order)].set(order.orderId, { size, since: performance.now() });
    for (const order of orders) note(order);
    const result = await request;
    const isUnknown = isOutcomeUnknown(result) || mayStayOpen(result);
    for (const order of orders) {
      if (isUnknown) note(order);
      else note(order, result.success ? sizeAfter(order, result.data) : Infinity);
    }
    return result;
  }

  /** Only a newer list can tell what is left of some of its orders. */
  isUnknown(list: LiveListName) {
    const since = this.knownUntil(list);
    return Array.from(this.sizes[list].values()).some(
      (left) => left.size === undefined && left.since > since,
    );
  }

  /** The listed orders that are left, each with the size that it has by now. */
  of<Order extends LiveOrder>(list: LiveListName, orders: readonly Order[]) {
    const since = this.knownUntil(list);
    return orders.flatMap((order) => {
      const left = this.sizes[list].get(order.orderId);
      if (left?.size === undefined || left.since < since) return [order];
      return left.size > 0 ? [{ ...order, lotSize: Math.min(order.lotSize, left.size) }] : [];
    });
  }

  private knownUntil(list: LiveListName) {
    return (this.listsAsOf[list] ?? 0) - LIST_LAG_MS;
  }
}

import type { Result } from "../core/api/result";
import type { LiveOrder, OrderId } from "../model/orderRecords";
import type { LiveListName } from "./orderLists";
import { listOf } from "./orderLists";
import { isOutcomeUnknown, mayStayOpen } from "./tradeResult";

/** A list that is asked for sooner after a change may lack it. The last look at each comes a little later. */
const LIST_LAG_MS = 2500;

/** Of one list's orders. Times are by `performance.now()`. */
const noCloses = () => ({
  /** What the closes that have succeeded have left. */
  left: new Map<OrderId, { size: number; since: number }>(),
  /** Since when nobody knows what is left: a close is on its way, or its answer was lost. */
  unknownSince: new Map<OrderId, number>(),
});

const noSizes = () => ({ orders: noCloses(), pendingOrders: noCloses() });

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
   * Gives the end of a close or deletion. `sizeAfter` tells what a success has left of an order, and
   * nothing of one that the broker has refused.
   */
  async follow<Order extends LiveOrder, Data>(
    orders: readonly Order[],
    request: Promise<Result<Data>>,
    sizeAfter: (order: Order, data: Data | undefined) => number | undefined,
  ) {
    const { sizes } = this;
    const noteUnknown = () => {
      for (const order of orders) {
        sizes[listOf(order)].unknownSince.set(order.orderId, performance.now());
      }
    };
    noteUnknown();
    const result = await request;
    if (isOutcomeUnknown(result) || mayStayOpen(result)) noteUnknown();
    else {
      for (const order of orders) {
        const { left, unknownSince } = sizes[listOf(order)];
        unknownSince.delete(order.orderId);
        const size = result.success ? sizeAfter(order, result.data) : undefined;
        if (size !== undefined) left.set(order.orderId, { size, since: performance.now() });
      }
    }
    return result;
  }

  /** Only a newer list can tell what is left of some of its orders. */
  isUnknown(list: LiveListName) {
    const knownUntil = this.knownUntil(list);
    return Array.from(this.sizes[list].unknownSince.values()).some((since) => since > knownUntil);
  }

  /** The listed orders that are left, each with the size that it has by now. */
  of<Order extends LiveOrder>(list: LiveListName, orders: readonly Order[]) {
    const knownUntil = this.knownUntil(list);
    return orders.flatMap((order) => {
      const left = this.sizes[list].left.get(order.orderId);
      if (!left || left.since < knownUntil) return [order];
      return left.size > 0 ? [{ ...order, lotSize: Math.min(order.lotSize, left.size) }] : [];
    });
  }

  private knownUntil(list: LiveListName) {
    return (this.listsAsOf[list] ?? 0) - LIST_LAG_MS;
  }
}

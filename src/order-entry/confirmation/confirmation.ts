import type { Result } from "../../core/api/result";
import { EMobileMainRoutes, getCurrentRoute, navigate } from "../../core/navigation";
import { accountChanged, sessionEnded } from "../../core/state/lifecycle";
import { getUseServiceWithSubscriptionKeys, Service } from "../../core/state/service";
import { isOutcomeUnknown } from "../../orders/tradeResult";
import { accountLeft } from "../../session/events";
import { removeEarlierToasts } from "../../ui/alert";
import type { OrderSnapshot } from "../rules/requests";

/** Sends an order and announces how it went. It has no result where it declined to send. */
export type ExecuteOrder = (order: OrderSnapshot) => Promise<Result<unknown> | undefined>;

interface ConfirmationContext {
  /** What the screen shows and CONFIRM sends. Once there is none, the screen closes. */
  order?: OrderSnapshot;
  loading: boolean;
}

const ROUTE = EMobileMainRoutes.ONE_CLICK_TRADING_CONFIRMATION;

/** The order that waits for the trader's last look. One confirmation is one order. */
class ConfirmationService extends Service<ConfirmationContext> {
  private executeOrder?: ExecuteOrder;

  constructor() {
    super();
    this.context = { loading: false };
    for (const event of [sessionEnded, accountLeft, accountChanged]) {
      event.subscribe(() => this.drop());
    }
  }

  /** A second tap on the form's button changes nothing of what is being shown. */
  open(order: OrderSnapshot, executeOrder: ExecuteOrder) {
    if (this.context.order && getCurrentRoute() === ROUTE) return;
    this.executeOrder = executeOrder;
    this.resetContext({ order, loading: false });
    // They would lie over this order's side, symbol and size, and a success would pass for its own.
    removeEarlierToasts();
    navigate(ROUTE);
  }

  /** Only an order that the broker has refused can be confirmed again. */
  async confirm() {
    const { order, loading } = this.context;
    if (!order || loading) return;
    this.context.loading = true;
    const result = await this.executeOrder?.(order);
    if (this.context.order !== order) return;
    if (result && (result.success || isOutcomeUnknown(result))) this.drop();
    else this.context.loading = false;
  }

  /** An order that is already on its way goes on, and its result is announced. */
  drop() {
    this.executeOrder = undefined;
    this.resetContext({ loading: false });
  }
}

export const confirmationService = new ConfirmationService();
export const useConfirmationWithKeys = getUseServiceWithSubscriptionKeys(confirmationService);

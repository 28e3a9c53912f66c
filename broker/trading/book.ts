import type { BigNumber } from "../../src/model/number.ts";
import { BUY_ORDER_TYPES, EOrderExpiry, EOrderState, EOrderType } from "../../src/model/order.ts";
import type { ETradeFillPolicy } from "../../src/model/order.ts";
import { shareOf, ZERO } from "./money.ts";

/*
 * All prices are in whole points of their symbol and a stop of 0 is none; volumes are lots, money
 * is in the account's currency.
 */

export interface Stops {
  stopLoss: number;
  takeProfit: number;
}

/** Anything that was ever asked for: market orders, pending ones, and the closing of positions. */
export interface Order extends Stops {
  id: number;
  symbol: string;
  orderType: EOrderType;
  /** PLACED while it waits for its price. */
  state: EOrderState;
  lots: BigNumber;
  filled: BigNumber;
  price: number;
  priceTrigger: number;
  fillPolicy: ETradeFillPolicy | undefined;
  tradeExpiry: EOrderExpiry;
  /** As it is given back; 0 for GTC and GTD. */
  expiration: number;
  /** When it ends by itself. */
  expires: number | undefined;
  /** How far from its price a stop order may fill, in points. */
  deviation: number | undefined;
  placed: number;
  done: number | undefined;
  remark: string;
  deals: Deal[];
}

/** One fill. */
export interface Deal {
  id: number;
  direction: "IN" | "OUT";
  time: number;
  price: number;
  lots: BigNumber;
  profit: BigNumber;
  swap: BigNumber;
  commission: BigNumber;
}

export interface Position extends Stops {
  /** The number of the order that opened it. */
  id: number;
  symbol: string;
  isBuy: boolean;
  /** What is left of it. */
  lots: BigNumber;
  totalLots: BigNumber;
  openTime: number;
  openPrice: number;
  /** Worked out at the fill; a partial close gives back its share. */
  margin: BigNumber;
  swap: BigNumber;
  commission: BigNumber;
  fillPolicy: ETradeFillPolicy | undefined;
}

export type ExitMethod = "Manual" | "Take profit" | "Stop loss" | "Stop out";

/** The end of a position, or of a part of it, as the balance saw it. */
export interface Closing extends Stops {
  kind: "CLOSING";
  /** The closing order's number. */
  id: number;
  positionId: number;
  symbol: string;
  isBuy: boolean;
  lots: BigNumber;
  totalLots: BigNumber;
  /** Nothing was left of the position. */
  isLast: boolean;
  openTime: number;
  openPrice: number;
  time: number;
  price: number;
  profit: BigNumber;
  swap: BigNumber;
  commission: BigNumber;
  notional: BigNumber;
  exitMethod: ExitMethod;
}

/** Money that came or went without a deal; the amount has its sign. */
export interface Payment {
  kind: "DEPOSIT" | "WITHDRAWAL" | "CREDIT" | "CORRECTION";
  id: number;
  time: number;
  amount: BigNumber;
}

export type LedgerEntry = Closing | Payment;

export const resultOf = ({ profit, swap, commission }: Closing): BigNumber =>
  profit.plus(swap).plus(commission);

type Entry = Pick<Deal, "id" | "time" | "price" | "lots" | "commission"> & { margin: BigNumber };
type Exit = Pick<Deal, "id" | "time" | "price" | "lots" | "profit" | "commission"> & {
  orderId: number;
  notional: BigNumber;
  exitMethod: ExitMethod;
};

/** One account's orders, positions and money. It checks nothing; whoever writes in it has. */
export class AccountBook {
  readonly orders = new Map<number, Order>();
  readonly positions = new Map<number, Position>();
  /** Oldest first. */
  readonly ledger: LedgerEntry[] = [];
  balance = ZERO;
  credit = ZERO;
  /** From a stop out until the margin level has recovered. */
  stoppedOut = false;
  /** From a stop out until no position is left. */
  awaitsCorrection = false;
  /** A margin call comes once, until the level has recovered. */
  marginCalled = false;

  /** Oldest first. */
  pending(): Order[] {
    return [...this.orders.values()].filter(({ state }) => state === EOrderState.PLACED);
  }

  /** Fills an order, wholly or in part. The position takes its number and stops. */
  open(order: Order, { margin, ...fill }: Entry): Position {
    const { lots, time, price, commission } = fill;
    this.orders.set(order.id, order);
    order.deals.push({ ...fill, direction: "IN", profit: ZERO, swap: ZERO });
    order.filled = lots;
    order.state = lots.eq(order.lots) ? EOrderState.FILLED : EOrderState.PARTIAL;
    order.done = time;
    if (order.price === 0) order.price = price;
    const position: Position = {
      id: order.id,
      symbol: order.symbol,
      isBuy: isBuyOrder(order.orderType),
      lots,
      totalLots: lots,
      openTime: time,
      openPrice: price,
      stopLoss: order.stopLoss,
      takeProfit: order.takeProfit,
      margin,
      swap: ZERO,
      commission,
      fillPolicy: order.fillPolicy,
    };
    this.positions.set(position.id, position);
    return position;
  }

  /** Ends a position or a part of it. The balance moves by exactly what the entry says. */
  close(position: Position, { orderId, notional, exitMethod, ...fill }: Exit): Closing {
    const { lots, time, price, profit } = fill;
    const { id, symbol, isBuy, totalLots, openTime, openPrice, stopLoss, takeProfit } = position;
    const swap = shareOf(position.swap, lots, position.lots);
    const entryCommission = shareOf(position.commission, lots, position.lots);
    const margin = shareOf(position.margin, lots, position.lots);

    this.orders.set(
      orderId,
      createOrder({
        id: orderId,
        orderType: isBuy ? EOrderType.SELL : EOrderType.BUY,
        state: EOrderState.FILLED,
        symbol,
        lots,
        price,
        filled: lots,
        fillPolicy: position.fillPolicy,
        placed: time,
        done: time,
        remark: exitMethod,
        deals: [{ ...fill, direction: "OUT", swap }],
      }),
    );

    position.lots = position.lots.minus(lots);
    position.swap = position.swap.minus(swap);
    position.commission = position.commission.minus(entryCommission);
    position.margin = position.margin.minus(margin);
    const isLast = position.lots.isZero();
    if (isLast) this.positions.delete(id);

    const closing: Closing = {
      kind: "CLOSING",
      id: orderId,
      positionId: id,
      symbol,
      isBuy,
      lots,
      totalLots,
      isLast,
      openTime,
      openPrice,
      stopLoss,
      takeProfit,
      time,
      price,
      profit,
      swap,
      notional,
      exitMethod,
      commission: entryCommission.plus(fill.commission),
    };
    this.ledger.push(closing);
    this.balance = this.balance.plus(resultOf(closing));
    return closing;
  }

  pay(payment: Payment): void {
    this.ledger.push(payment);
    if (payment.kind === "CREDIT") this.credit = this.credit.plus(payment.amount);
    else this.balance = this.balance.plus(payment.amount);
  }
}

/** An order as it comes in, with what its kind needs. */
export const createOrder = (
  asked: Pick<Order, "id" | "orderType" | "symbol" | "lots" | "fillPolicy" | "placed"> &
    Partial<Order>,
): Order => ({
  state: EOrderState.STARTED,
  filled: ZERO,
  price: 0,
  priceTrigger: 0,
  stopLoss: 0,
  takeProfit: 0,
  tradeExpiry: EOrderExpiry.GTC,
  expiration: 0,
  expires: undefined,
  deviation: undefined,
  done: undefined,
  remark: "",
  deals: [],
  ...asked,
});

export const isBuyOrder = (orderType: EOrderType): boolean => BUY_ORDER_TYPES.includes(orderType);

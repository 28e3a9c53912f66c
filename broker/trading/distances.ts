import { EOrderType } from "../../src/model/order.ts";
import type { Quote } from "../market/walk.ts";

/*
 * On which side of the market, and how far from it, prices must lie. All prices and distances are
 * in whole points; a stop of 0 is none.
 */

interface Asked {
  orderType: EOrderType;
  price: number;
  /** Of a stop limit: where its limit order will stand. */
  priceTrigger: number;
}

export function pendingPriceFits(asked: Asked, { bid, ask }: Quote, distance: number): boolean {
  const { price, priceTrigger } = asked;
  if (price <= 0) return false;
  switch (asked.orderType) {
    case EOrderType.BUY_LIMIT:
      return price <= ask - distance;
    case EOrderType.SELL_LIMIT:
      return price >= bid + distance;
    case EOrderType.BUY_STOP:
      return price >= ask + distance;
    case EOrderType.SELL_STOP:
      return price <= bid - distance;
    case EOrderType.BUY_STOP_LIMIT:
      return price >= ask + distance && priceTrigger > 0 && priceTrigger <= price - distance;
    case EOrderType.SELL_STOP_LIMIT:
      return price <= bid - distance && priceTrigger >= price + distance;
    default:
      return false;
  }
}

/** `from` is where the position would close, or for a pending order where it would open. */
export function stopsFit(
  isBuy: boolean,
  from: number,
  { stopLoss, takeProfit }: { stopLoss: number; takeProfit: number },
  distance: number,
): boolean {
  const below = (stop: number) => stop === 0 || (stop > 0 && stop <= from - distance);
  const above = (stop: number) => stop === 0 || stop >= from + distance;
  return isBuy ? below(stopLoss) && above(takeProfit) : above(stopLoss) && below(takeProfit);
}

/** Whether a tick sets a pending order off. */
export function isSetOff(
  { orderType, price }: { orderType: EOrderType; price: number },
  { bid, ask }: Quote,
): boolean {
  switch (orderType) {
    case EOrderType.BUY_LIMIT:
      return ask <= price;
    case EOrderType.SELL_LIMIT:
      return bid >= price;
    case EOrderType.BUY_STOP:
    case EOrderType.BUY_STOP_LIMIT:
      return ask >= price;
    case EOrderType.SELL_STOP:
    case EOrderType.SELL_STOP_LIMIT:
      return bid <= price;
    default:
      return false;
  }
}

/** Which stop a tick has reached. After a jump over both the stop loss counts. */
export function reachedStop(
  isBuy: boolean,
  { stopLoss, takeProfit }: { stopLoss: number; takeProfit: number },
  { bid, ask }: Quote,
): "Stop loss" | "Take profit" | undefined {
  const reaches = (stop: number, falling: boolean) =>
    stop !== 0 && (falling ? (isBuy ? bid : ask) <= stop : (isBuy ? bid : ask) >= stop);
  if (reaches(stopLoss, isBuy)) return "Stop loss";
  return reaches(takeProfit, !isBuy) ? "Take profit" : undefined;
}

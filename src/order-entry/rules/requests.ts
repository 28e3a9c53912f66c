import { EOrderExpiry, EOrderIndicate, STOP_LIMIT_ORDER_TYPES } from "../../model/order";
import type { EOrderType } from "../../model/order";
import type { OpenOrder, OrderId, PendingOrder } from "../../model/orderRecords";
import type { TradingAccount } from "../../model/session";
import type { SymbolDetails } from "../../model/symbol";
import { convertVolumeToUnits } from "../../model/trade";
import type {
  MarketOrderRequest,
  MarketOrderUpdateRequest,
  PendingOrderRequest,
  PendingOrderUpdateRequest,
} from "../tradeAPI";
import { expirationToReading, readingToExpiration } from "./expiry";
import { figureOf, type OrderFormValues } from "./values";

/**
 * An order at the moment it was submitted, with valid values. The confirmation, the request and the
 * result's text are all made from this and from nothing else, whatever happens to the form meanwhile.
 */
export interface OrderSnapshot {
  readonly account: TradingAccount;
  readonly symbolDetails: SymbolDetails;
  readonly orderType: EOrderType;
  readonly values: OrderFormValues;
  readonly marginRequirement: string;
  /** Of the order that is changed; a new one has none. */
  readonly orderId?: OrderId;
}

const numberOf = (text: string) => figureOf(text)?.toNumber();

const stopsOf = ({ values }: OrderSnapshot) => ({
  indicate: EOrderIndicate.PRICE,
  stopLoss: numberOf(values.stopLoss),
  takeProfit: numberOf(values.takeProfit),
});

export const hasPriceTrigger = (orderType: EOrderType) =>
  STOP_LIMIT_ORDER_TYPES.includes(orderType);

function pendingTermsOf({ orderType, values }: OrderSnapshot) {
  const { tradeExpiry = EOrderExpiry.GTC } = values;
  return {
    price: Number(values.price),
    priceTrigger: hasPriceTrigger(orderType) ? numberOf(values.priceTrigger) : undefined,
    tradeExpiry,
    expiration: readingToExpiration(tradeExpiry, values.expiration),
  };
}

export function marketOrderRequest(snapshot: OrderSnapshot): MarketOrderRequest {
  const { orderType, symbolDetails, values } = snapshot;
  const { symbol, contractSize, lotSizeStep } = symbolDetails;
  const lotSize = Number(values.volume);
  return {
    orderType,
    symbol,
    lotSize,
    fillPolicy: values.fillPolicy,
    ...stopsOf(snapshot),
    units: convertVolumeToUnits(lotSize, contractSize, lotSizeStep),
  };
}

/** The back end's description names the fields in this order, as it does for a change below. */
export function pendingOrderRequest(snapshot: OrderSnapshot): PendingOrderRequest {
  const { units, indicate, stopLoss, takeProfit, ...order } = marketOrderRequest(snapshot);
  const { price, priceTrigger, tradeExpiry, expiration } = pendingTermsOf(snapshot);
  return {
    ...order,
    price,
    priceTrigger,
    indicate,
    tradeExpiry,
    expiration,
    stopLoss,
    takeProfit,
    centroidDeviation: numberOf(snapshot.values.centroidDeviation),
    units,
  };
}

export const marketOrderUpdateRequest = (
  snapshot: OrderSnapshot,
  { orderId, symbol, fillPolicy }: OpenOrder,
): MarketOrderUpdateRequest => ({
  orderId,
  symbol,
  ...stopsOf(snapshot),
  units: snapshot.values.units,
  fillPolicy,
});

export function pendingOrderUpdateRequest(
  snapshot: OrderSnapshot,
  order: PendingOrder,
): PendingOrderUpdateRequest {
  const { values } = snapshot;
  const { price, priceTrigger, tradeExpiry, expiration } = pendingTermsOf(snapshot);
  // Around the device's change to summer time a reading doesn't lead back to its moment.
  const isExpiryUntouched =
    values.expiration !== undefined &&
    tradeExpiry === order.tradeExpiry &&
    values.expiration === expirationToReading(tradeExpiry, order.expiration);
  return {
    orderId: order.orderId,
    symbol: order.symbol,
    price,
    priceTrigger,
    ...stopsOf(snapshot),
    tradeExpiry,
    units: values.units,
    expiration: isExpiryUntouched ? order.expiration : expiration,
  };
}

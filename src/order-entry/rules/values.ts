import { BigNumber } from "../../model/number";
import type { EOrderExpiry, ETradeFillPolicy } from "../../model/order";

/** What an order form holds. Figures are texts as typed or stepped to, and "" when there is none. */
export interface OrderFormValues {
  /** In lots. This is what is sent; `units` says the same in the symbol's own measure. */
  readonly volume: string;
  readonly units: string;
  /** Of a pending order; for a stop limit order the price that sets it off. */
  readonly price: string;
  /** Despite its name, the price of the limit order that a stop limit order places. */
  readonly priceTrigger: string;
  /** Both are taken from their fields when the order is submitted. */
  readonly stopLoss: string;
  readonly takeProfit: string;
  readonly fillPolicy?: ETradeFillPolicy;
  readonly tradeExpiry?: EOrderExpiry;
  /** A reading of the expiry's clock: see `expiry.ts`. */
  readonly expiration?: number;
  readonly centroidDeviation: string;
  /** Shown while a symbol takes no orders, and never sent. */
  readonly deviation?: number;
}

export type OrderFormField = keyof OrderFormValues;

export const EMPTY_FORM_VALUES: OrderFormValues = {
  volume: "",
  units: "",
  price: "",
  priceTrigger: "",
  stopLoss: "",
  takeProfit: "",
  centroidDeviation: "",
};

/** For analytics, to which a field that was left empty is absent. */
export const reportedValues = (values: OrderFormValues) => ({
  ...values,
  price: values.price || undefined,
  priceTrigger: values.priceTrigger || undefined,
  stopLoss: values.stopLoss || undefined,
  takeProfit: values.takeProfit || undefined,
});

/** None for what holds no number, such as "" or a lone ".". */
export function figureOf(value?: string | number | null) {
  const figure = new BigNumber(value ?? Number.NaN);
  return figure.isFinite() ? figure : undefined;
}

/** For quotes and stops of the back end, which writes 0 where there is none. */
export const priceOf = (value?: number | null) => (value ? figureOf(value) : undefined);

/** With exactly the symbol's decimals. Where those are unknown, no digit is lost. */
export function priceText(price: BigNumber | undefined, decimal: number | undefined) {
  if (!price) return "";
  return decimal === undefined ? price.toFixed() : price.toFixed(decimal);
}

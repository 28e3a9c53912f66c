import { BigNumber } from "../../model/number";
import { EOrderIndicate, EOrderType } from "../../model/order";
import type { SymbolDetails } from "../../model/symbol";
import { isBuyTypeOrder } from "../../model/trade";
import { getCalculatePricePointsRefValue, settledPrice, steppedAwayFrom } from "./prices";
import type { Direction, OrderDraft } from "./prices";
import { figureOf, priceText } from "./values";

export const EPricePointsType = { STOP_LOSS: 0, TAKE_PROFIT: 1 } as const;
export type EPricePointsType = (typeof EPricePointsType)[keyof typeof EPricePointsType];

/**
 * A stop loss or take profit has two inputs: a price, and its distance in points. Only the one that
 * was set last is kept. The other is worked out from it whenever it is shown, so it follows the
 * market, the side and the order's price, and the two can't chase each other.
 */
export interface StopEntry {
  readonly type: EPricePointsType;
  /** The input that leads; none while both are empty. */
  readonly indicate?: EOrderIndicate;
  readonly text: string;
  /**
   * While the trader types: the other input's text, which stands still until this one is left or the
   * order's side, kind or price is another.
   */
  readonly frozen?: { readonly text: string; readonly terms: string };
  /** The market when the trader last touched the stop. */
  readonly prices?: Pick<SymbolDetails, "ask" | "bid">;
}

const { PRICE, POINTS } = EOrderIndicate;

/** A stop at this price, or an empty one. */
export const stopAt = (type: EPricePointsType, price = ""): StopEntry =>
  entryOf(type, PRICE, price);

const entryOf = (type: EPricePointsType, indicate: EOrderIndicate, text: string): StopEntry =>
  text ? { type, indicate, text } : { type, text };

const directionOf = ({ type }: StopEntry, { orderType }: OrderDraft): Direction =>
  isBuyTypeOrder(orderType) === (type === EPricePointsType.TAKE_PROFIT) ? 1 : -1;

const pointsText = (points?: BigNumber) => points?.integerValue().toFixed() ?? "";

/** All of what stops are measured from that isn't the market's. */
const termsOf = ({ orderType, values: { price, priceTrigger } }: OrderDraft) =>
  [orderType, price, priceTrigger].join();

/** What the leading input amounts to in the other. A stop on the wrong side has negative points. */
function convertedText(entry: StopEntry, draft: OrderDraft) {
  const figure = figureOf(entry.text);
  const reference = getCalculatePricePointsRefValue(draft);
  const { pointStep, decimal } = draft.symbolDetails ?? {};
  if (!figure || !reference || !pointStep) return "";
  const point = new BigNumber(pointStep).times(directionOf(entry, draft));
  // To the back end a stop of 0 is no stop, and so it stays 0 in both measures.
  if (entry.indicate === PRICE) {
    return pointsText(figure.isZero() ? figure : figure.minus(reference).div(point));
  }
  return priceText(figure.isZero() ? figure : reference.plus(figure.times(point)), decimal);
}

/** What one of the two inputs shows. The market doesn't move the one that has the cursor. */
export function shownStop(
  entry: StopEntry,
  input: EOrderIndicate,
  draft: OrderDraft,
  hasCursor = false,
) {
  const { indicate, text, frozen, prices } = entry;
  if (indicate === input) return text;
  if (frozen?.terms === termsOf(draft)) return frozen.text;
  const symbolDetails = { ...draft.symbolDetails, ...(hasCursor && prices) };
  return convertedText(entry, { ...draft, symbolDetails });
}

/** The price to send, as of this moment; "" for none. */
export const stopPrice = (entry: StopEntry, draft: OrderDraft) =>
  entry.indicate === PRICE ? settledPrice(entry.text, draft) : convertedText(entry, draft);

export function typedStop(
  entry: StopEntry,
  typed: { input: EOrderIndicate; text: string },
  draft: OrderDraft,
): StopEntry {
  const other = shownStop(entry, typed.input === PRICE ? POINTS : PRICE, draft);
  const frozen = { text: other, terms: termsOf(draft) };
  return { type: entry.type, indicate: typed.input, text: typed.text, frozen };
}

/** After an input is left. What was typed is never moved to the allowed side: the broker judges it. */
export const settledStop = ({ type, indicate, text }: StopEntry, draft: OrderDraft) =>
  indicate === POINTS
    ? entryOf(type, POINTS, pointsText(figureOf(text)))
    : stopAt(type, settledPrice(text, draft));

export interface StopStep {
  readonly input: EOrderIndicate;
  readonly isIncrease: boolean;
  /** A phone leaves the cursor there: the step goes on from the figure that has stood still. */
  readonly hasCursor?: boolean;
}

export function steppedStop(
  entry: StopEntry,
  { input, isIncrease, hasCursor }: StopStep,
  draft: OrderDraft,
): StopEntry {
  const settled = { ...settledStop(entry, draft), prices: entry.prices };
  const text = shownStop(settled, input, draft, hasCursor);
  if (input === PRICE) {
    const from = getCalculatePricePointsRefValue(draft);
    const direction = directionOf(entry, draft);
    return stopAt(entry.type, steppedAwayFrom({ text, isIncrease, from, direction }, draft));
  }
  const minimum = draft.symbolDetails?.stopsLevel ?? 0;
  const next = figureOf(text)?.plus(isIncrease ? 1 : -1) ?? minimum;
  return entryOf(entry.type, POINTS, pointsText(BigNumber.max(next, minimum)));
}

/** Of a signal's stops, a market order takes over those that the market hasn't passed yet. */
export function calculateCopyToOrder(copy: {
  buy: number;
  sell: number;
  orderType: EOrderType;
  copiedStopLoss?: number;
  copiedTakeProfit?: number;
}): { stopLoss?: number; takeProfit?: number } {
  const { buy, sell, orderType, copiedStopLoss, copiedTakeProfit } = copy;
  const atMost = (limit: number, price = Number.NaN) => (price <= limit ? price : undefined);
  const atLeast = (limit: number, price = Number.NaN) => (price >= limit ? price : undefined);
  switch (orderType) {
    case EOrderType.BUY:
      return {
        stopLoss: atMost(sell, copiedStopLoss),
        takeProfit: atLeast(sell, copiedTakeProfit),
      };
    case EOrderType.SELL:
      return { stopLoss: atLeast(buy, copiedStopLoss), takeProfit: atMost(buy, copiedTakeProfit) };
    default:
      return {};
  }
}

import { BUY_SELL_TYPE_LABEL_TEXT_FN_MAP, mapOrderFillPolicyToText } from "../../core/orderLabels";
import { DATETIME_SECONDS_FORMAT, dateTime, getUTCOffsetDateTime } from "../../core/time/dates";
import { kSeparatorForNumberOrDecimals } from "../../model/number";
import { ETradeFillPolicy, getOrderBuySellType } from "../../model/order";
import { mapOrderTypeToOrderTypeLabel } from "../../model/order";
import type { EOrderType } from "../../model/order";
import type { OrderId, PendingOrder } from "../../model/orderRecords";
import type { AppState } from "../sources";
import { MISSING } from "../vocabulary";

/*
 * How values are written in events. Mind the two ways to be missing: `?? MISSING` sends 0 and an
 * empty text as they are, `|| MISSING` doesn't. A buy and "Fill or Kill" are both 0.
 */

export type Figure = string | number;

/** With all of its own decimals: 12345.678 is "12,345.678". 0 counts as missing. */
export const groupedText = (figure?: Figure) =>
  figure ? kSeparatorForNumberOrDecimals(figure) : MISSING;

/** In the user's language. */
export const sideText = (orderType: EOrderType) =>
  BUY_SELL_TYPE_LABEL_TEXT_FN_MAP[getOrderBuySellType(orderType)]();

/** In the user's language. */
export function fillPolicyText(fillPolicy?: Figure) {
  const known = Object.values(ETradeFillPolicy).find(
    (value) => String(value) === String(fillPolicy),
  );
  return mapOrderFillPolicyToText(known) || MISSING;
}

/** "LIMIT", in every language. */
export const orderTypeLabel = (orderType?: EOrderType) =>
  orderType === undefined ? MISSING : mapOrderTypeToOrderTypeLabel(orderType);

export const utcText = (moment?: number) =>
  moment ? dateTime(moment).utc().format(DATETIME_SECONDS_FORMAT) : MISSING;

/**
 * What the device's clock showed, taken for a time at the server, and written in UTC. That isn't the
 * server's time, and it depends on the device's time zone; the brokers' reports have always held it.
 */
export const serverTimeText = (input: number | undefined, { serverOffset }: AppState) =>
  utcText(
    input && getUTCOffsetDateTime({ input, utcOffset: serverOffset, keepTime: true }).valueOf(),
  );

/** The live price as a text, or else the listed one as it came. */
export const currentPriceOf = (order: { currentPrice?: number }, livePrice?: Figure) =>
  livePrice ? groupedText(livePrice) : order.currentPrice;

export const liveProfitText = (orderId: OrderId, { openPositions }: AppState) =>
  groupedText(openPositions.find((position) => position.orderId === orderId)?.profit);

const lotsText = (lots?: number) =>
  lots !== undefined && Number.isFinite(lots) ? kSeparatorForNumberOrDecimals(lots) : MISSING;

/** "1.5 / 0.5" on MetaTrader 5, which fills orders in parts. */
export const pendingSizeText = ({ lotSize, filledLotSize }: PendingOrder, { isMT5 }: AppState) =>
  isMT5 ? `${lotsText(lotSize)} / ${lotsText(filledLotSize)}` : lotsText(lotSize);

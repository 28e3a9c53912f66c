import { isPROD, isUAT } from "../../core/environment";
import { t } from "../../core/language/translation";
import { EMainProductCodeType } from "../../model/company";
import { EBuySellType, EOrderType, EOrderTypeLabel } from "../../model/order";
import { fillPoliciesOf, isAllowedToTrade, tradeButtonStatus } from "../../model/symbol";
import type { SymbolDetails } from "../../model/symbol";
import { getTradeCapabilities } from "../../model/trade";

/* What a ticket offers, by symbol, trading back end and tenant. */

const { MARKET, LIMIT, STOP, STOP_LIMIT } = EOrderTypeLabel;
const { BUY, SELL } = EBuySellType;
const { METATRADER5, CENTROID } = EMainProductCodeType;

const ORDER_TYPES: Record<EOrderTypeLabel, Record<EBuySellType, EOrderType>> = {
  [MARKET]: { [BUY]: EOrderType.BUY, [SELL]: EOrderType.SELL },
  [LIMIT]: { [BUY]: EOrderType.BUY_LIMIT, [SELL]: EOrderType.SELL_LIMIT },
  [STOP]: { [BUY]: EOrderType.BUY_STOP, [SELL]: EOrderType.SELL_STOP },
  [STOP_LIMIT]: { [BUY]: EOrderType.BUY_STOP_LIMIT, [SELL]: EOrderType.SELL_STOP_LIMIT },
};

export const orderTypeOf = (side: EBuySellType, label: EOrderTypeLabel) => ORDER_TYPES[label][side];

/** These brokers put SELL first, and offer only the sides that a symbol's trade mode allows. */
export const hasReversedSides = (environment: string, tenantId?: string) =>
  (isUAT(environment) && tenantId === "demo2") || (isPROD(environment) && tenantId === "tarvenx");

/** In the order in which their buttons stand. */
export function offeredSides(symbol: Partial<SymbolDetails>, isReversed: boolean): EBuySellType[] {
  if (!isReversed) return [BUY, SELL];
  const { isLongAllowed, isShortAllowed } = getTradeCapabilities(symbol.tradeMode);
  return [...(isShortAllowed ? [SELL] : []), ...(isLongAllowed ? [BUY] : [])];
}

export function offeredOrderTypes(
  symbol: Partial<SymbolDetails> | undefined,
  broker: { integration?: EMainProductCodeType; tenantId?: string; isReversed: boolean },
): EOrderTypeLabel[] {
  if (!symbol) return [];
  if (!symbol.tradableExeMode) return [MARKET];
  const hasStopLimit =
    broker.integration === METATRADER5 && !broker.isReversed && broker.tenantId !== "dovarin";
  return hasStopLimit ? [MARKET, LIMIT, STOP, STOP_LIMIT] : [MARKET, LIMIT, STOP];
}

export const hasFillPolicy = (integration?: EMainProductCodeType) =>
  integration === METATRADER5 || integration === CENTROID;

/** The first is preselected. MetaTrader 4 refuses an order that names one, whatever the symbol lists. */
export const getFillPoliciesFromOrderTypeLabel = (
  symbol: Partial<SymbolDetails> | undefined,
  label: EOrderTypeLabel | undefined,
  integration: EMainProductCodeType | undefined,
) => (hasFillPolicy(integration) ? fillPoliciesOf(label, symbol?.tradeFillPolicy) : []);

/** Why a symbol takes no orders now, as its buttons say it; none while it does. */
export function closedText({ tradableExeMode, status }: Partial<SymbolDetails>) {
  if (!tradableExeMode) return t("STAY TUNED");
  return isAllowedToTrade(status) ? undefined : t("MARKET CLOSED");
}

export const isOrderBlocked = (
  symbol: Partial<SymbolDetails>,
  label: EOrderTypeLabel | undefined,
  integration: EMainProductCodeType | undefined,
) =>
  closedText(symbol) !== undefined ||
  (integration === METATRADER5 && tradeButtonStatus(label, symbol.tradeFillPolicy));

import { BigNumber } from "./number.ts";
import { EOrderTypeLabel } from "./order.ts";
import type { ETradeFillPolicy } from "./order.ts";

export const ESymbolType = {
  FOREX: "FOREX",
  INDEX: "INDEX",
  CRYPTO: "CRYPTO",
  SHARES: "SHARE",
  OTHERS: "OTHER",
  COMMODITIES: "COM",
} as const;
export type ESymbolType = (typeof ESymbolType)[keyof typeof ESymbolType];

export const ESymbolStatus = {
  TRADING: "TRADING",
  CLOSED: "CLOSED",
  OFFQUOTES: "OFFQUOTES",
} as const;
export type ESymbolStatus = (typeof ESymbolStatus)[keyof typeof ESymbolStatus];

/** Values of the category tabs. They never reach the back end, and aren't its symbol types. */
export const EMarketFilter = {
  FOREX: "FOREX",
  INDEX: "INDEX",
  CRYPTO: "CRYPTO",
  SHARES: "SHARES",
  COMMODITIES: "COMMS",
  FAVOURITES: "FAVOURITES",
  OTHERS: "OTHERS",
  ALL: "ALL",
} as const;
export type EMarketFilter = (typeof EMarketFilter)[keyof typeof EMarketFilter];

/** Codes that the back end knows its lists by. */
export const EWatchlistFilter = {
  POPULAR: "POPULAR",
  TOP_LOSER: "TOP_LOSER",
  TOP_GAINER: "TOP_GAINER",
  FAVOURITES: "MY_WATCHLIST",
  TOP_PICK: "TOP_PICK",
  ALL: "ALL",
} as const;
export type EWatchlistFilter = (typeof EWatchlistFilter)[keyof typeof EWatchlistFilter];

export const EMarginMode = {
  MARGIN_CALC_FOREX: 0,
  MARGIN_CALC_CFD: 1,
  MARGIN_CALC_FUTURES: 2,
  MARGIN_CALC_CFDINDEX: 3,
  MARGIN_CALC_CFDLEVERAGE: 4,
  TRADE_MODE_FOREX_NO_LEVERAGE: 5,
  TRADE_MODE_EXCH_STOCKS: 32,
  TRADE_MODE_EXCH_FUTURES: 33,
  TRADE_MODE_EXCH_FORTS: 34,
  TRADE_MODE_EXCH_OPTIONS: 35,
  TRADE_MODE_EXCH_OPTIONS_MARGIN: 36,
  TRADE_MODE_EXCH_BONDS: 37,
  TRADE_MODE_EXCH_STOCKS_MOEX: 38,
  TRADE_MODE_EXCH_BONDS_MOEX: 39,
  TRADE_MODE_SERV_COLLATERAL: 64,
} as const;
export type EMarginMode = (typeof EMarginMode)[keyof typeof EMarginMode];

export const EProfitMode = {
  PROFIT_CALC_FOREX: 0,
  PROFIT_CALC_CFD: 1,
  PROFIT_CALC_FUTURES: 2,
  PROFIT_CALC_CFDINDEX: 3,
  PROFIT_CALC_CFDLEVERAGE: 4,
  PROFIT_CALC_FOREX_NO_LEVERAGE: 5,
  PROFIT_CALC_EXCH_STOCKS: 32,
  PROFIT_CALC_EXCH_FUTURES: 33,
  PROFIT_CALC_EXCH_FORTS: 34,
  PROFIT_CALC_EXCH_OPTIONS: 35,
  PROFIT_CALC_EXCH_OPTIONS_MARGIN: 36,
  PROFIT_CALC_EXCH_BONDS: 37,
  PROFIT_CALC_EXCH_STOCKS_MOEX: 38,
  PROFIT_CALC_EXCH_BONDS_MOEX: 39,
  PROFIT_CALC_SERV_COLLATERAL: 64,
} as const;
export type EProfitMode = (typeof EProfitMode)[keyof typeof EProfitMode];

/** Which sides may be opened: none, none but closing, both, buying, selling. */
export const ETradeMode = {
  TRADE_NO: 0,
  TRADE_CLOSE: 1,
  TRADE_FULL: 2,
  TRADE_LONG: 3,
  TRADE_SHORT: 4,
} as const;
export type ETradeMode = (typeof ETradeMode)[keyof typeof ETradeMode];

export const ESwapType = {
  SWAP_BY_POINTS: 0,
  SWAP_BY_DOLLARS: 1,
  SWAP_BY_INTEREST: 2,
  SWAP_BY_MARGIN_CURRENCY: 3,
  SWAP_DISABLED: 4,
  SWAP_BY_SYMBOL_CURRENCY: 5,
  SWAP_BY_GROUP_CURRENCY: 6,
  SWAP_BY_INTEREST_CURRENT: 7,
  SWAP_BY_INTEREST_OPEN: 8,
  SWAP_REOPEN_BY_CLOSE_PRICE: 9,
  SWAP_REOPEN_BY_BID: 10,
  SWAP_BY_PROFIT_CURRENCY: 11,
} as const;
export type ESwapType = (typeof ESwapType)[keyof typeof ESwapType];

export const ESwapRollover3Days = {
  MON: 1,
  TUE: 2,
  WED: 3,
  THUR: 4,
  FRI: 5,
  SAT: 6,
  SUN: 7,
} as const;
export type ESwapRollover3Days = (typeof ESwapRollover3Days)[keyof typeof ESwapRollover3Days];

/** One instrument as every list gives it. Before its first price it has none of the five prices. */
export interface SymbolListItem {
  symbol: string;
  description?: string;
  /** Decimal places of all its prices. */
  decimal: number;
  type: ESymbolType;
  status: ESymbolStatus;
  /** Among the user's favourites. */
  watch: boolean;
  ask?: number | null;
  bid?: number | null;
  /** Bids of the current day. */
  open?: number | null;
  low?: number | null;
  high?: number | null;
}

/** Allowed fill policies by kind of order; the first of a list is preselected. */
export interface SymbolTradeFillPolicy {
  marketFillPolicy?: ETradeFillPolicy[] | null;
  limitFillPolicy?: ETradeFillPolicy[] | null;
  stopFillPolicy?: ETradeFillPolicy[] | null;
  stopLimitFillPolicy?: ETradeFillPolicy[] | null;
}

/** Days count from 1, Monday; times are shown as they come, in server time. */
export interface TradingSession {
  dayOfWeek?: number;
  openDay: number;
  closeDay: number;
  openTime: string;
  closeTime: string;
}

export interface TradingEpochSession {
  dayOfWeek?: number;
  tradingStartTime: number;
  tradingEndTime: number;
}

/** The full specification. Volumes are in lots. */
export interface SymbolDetails extends SymbolListItem {
  contractSize: number;
  minContractLotSize: number;
  maxContractLotSize: number;
  lotSizeStep: number;
  /** The price of one point. */
  pointStep: number;
  /** Least distance of a pending price, stop loss or take profit from the market, in points. */
  stopsLevel: number;
  tickSize: number;
  /** Points in a pip. */
  onePipEqual: number;
  marginMode: EMarginMode;
  /** Percent of the base margin. */
  marginPercentage: number;
  /** Money for one lot. */
  marginInitial: number;
  marginMaintenance: number;
  marginHedged: number;
  marginCurrency: string;
  currency: string;
  /** Margin currency to account currency. */
  exchangeRate: number;
  /** Quote currency to account currency. */
  quoteCurrencyExchangeRate: number;
  tradeMode: ETradeMode;
  /** False: for view only. */
  tradable: boolean;
  /** False: no order may be sent. */
  tradableExeMode: boolean;
  closable: boolean;
  tradeFillPolicy?: SymbolTradeFillPolicy;
  swapType: ESwapType;
  swapLong: number;
  swapShort: number;
  /** The day on which swap is charged three times. */
  swapRollover3days?: ESwapRollover3Days;
  tradingSessions: TradingSession[];
  tradingEpochSessions: TradingEpochSession[];
  /** Shares only, as are all that follow. */
  profile?: string;
  industry?: string;
  indexName?: string;
  revenue?: string | number;
  operatingIncome?: string | number;
  netIncome?: string | number;
  totalAssets?: string | number;
  totalEquity?: string | number;
}

export const isAllowedToTrade = (status?: ESymbolStatus) => status === ESymbolStatus.TRADING;

const marketFilters: Record<ESymbolType, EMarketFilter> = {
  FOREX: EMarketFilter.FOREX,
  INDEX: EMarketFilter.INDEX,
  CRYPTO: EMarketFilter.CRYPTO,
  SHARE: EMarketFilter.SHARES,
  COM: EMarketFilter.COMMODITIES,
  OTHER: EMarketFilter.OTHERS,
};

/** A type that this version of the app doesn't know has no tab of its own: FAVOURITES. */
export const symbolTypeToMarketFilter = (type: ESymbolType): EMarketFilter =>
  Object.hasOwn(marketFilters, type) ? marketFilters[type] : EMarketFilter.FAVOURITES;

export function filterSymbolsByMarketFilter<Item extends SymbolListItem>(
  filter: EMarketFilter,
  symbols: Item[],
): Item[] {
  switch (filter) {
    case EMarketFilter.ALL:
      return symbols;
    case EMarketFilter.FAVOURITES:
      return symbols.filter(({ watch }) => watch);
    case EMarketFilter.OTHERS:
      return [];
    default:
      return symbols.filter(({ type }) => symbolTypeToMarketFilter(type) === filter);
  }
}

/** 0 in place of a missing price, for arithmetic. Displays show "--" instead. */
export const safetyCheckForNumberValues = (value?: number | null): number =>
  value == null || Number.isNaN(value) ? 0 : value;

export function fillPoliciesOf(label?: EOrderTypeLabel, policy?: SymbolTradeFillPolicy) {
  if (!label || !policy) return [];
  switch (label) {
    case EOrderTypeLabel.LIMIT:
      return policy.limitFillPolicy ?? [];
    case EOrderTypeLabel.STOP:
      return policy.stopFillPolicy ?? [];
    case EOrderTypeLabel.STOP_LIMIT:
      return policy.stopLimitFillPolicy ?? [];
    default:
      return policy.marketFillPolicy ?? [];
  }
}

/** True: the order buttons are disabled, as the symbol allows no fill policy for this kind of order. */
export const tradeButtonStatus = (label?: EOrderTypeLabel, policy?: SymbolTradeFillPolicy) =>
  fillPoliciesOf(label, policy).length === 0;

export const oneClickAutoSelectFillPolicy = (
  label?: EOrderTypeLabel,
  policy?: SymbolTradeFillPolicy,
): ETradeFillPolicy | undefined => fillPoliciesOf(label, policy)[0];

/** How far a price has come since the day's opening. */
export function calculatePriceDifference(prices: { openPrice: number; currentPrice: number }) {
  const difference = new BigNumber(prices.currentPrice).minus(prices.openPrice);
  const priceDifference = difference.isNaN() ? 0 : difference.toNumber();
  const percentageDifference = (priceDifference / prices.openPrice) * 100;
  return {
    priceDifference,
    percentageDifference,
    priceGained: priceDifference >= 0 && percentageDifference >= 0,
  };
}

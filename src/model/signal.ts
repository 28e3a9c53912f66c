import type { EOrderType } from "./order.ts";
import type { ESymbolStatus, ESymbolType } from "./symbol.ts";

export const ESignalAction = { BUY: 0, SELL: 1 } as const;
export type ESignalAction = (typeof ESignalAction)[keyof typeof ESignalAction];

export const ESignalDirection = { BULLISH: 0, BEARISH: 1, NEUTRAL: 2 } as const;
export type ESignalDirection = (typeof ESignalDirection)[keyof typeof ESignalDirection];

/** How far the proposed trade has come. The last four wait for their entry price. */
export const ESignalOrderStatus = {
  DRAFT: 0,
  CLOSEDPROFIT: 5,
  CLOSEDLOSS: 6,
  CLOSEDFLAT: 7,
  LIVETRADE: 9,
  EXPIRED: 12,
  SELLSTOP: 13,
  SELLLIMIT: 14,
  BUYSTOP: 15,
  BUYLIMIT: 16,
} as const;
export type ESignalOrderStatus = (typeof ESignalOrderStatus)[keyof typeof ESignalOrderStatus];

/** Both together name a signal. */
export interface SignalIdentity {
  id: string;
  symbol: string;
}

interface SignalState {
  status: ESignalOrderStatus;
  /** Percent */
  confidence: number;
  /** Epoch milliseconds */
  modifiedDate?: number;
  publishedDate: number;
}

/** A trade that the broker's analysts propose, as lists have it. */
export interface Signal extends SignalIdentity, SignalState {
  uniqueId?: string;
  description?: string;
  type: ESymbolType;
  /** The symbol is among the user's favourites. */
  watch: boolean;
  symbolStatus: ESymbolStatus;
  /** False where the broker's subscription lists the signal, but doesn't let it be opened. */
  isDisplay: boolean;
}

/** The analysis behind a signal. */
export interface SignalDetail extends SignalState {
  action: ESignalAction;
  direction: ESignalDirection;
  orderType: EOrderType;
  phrase?: string[];
  support1?: number;
  support2?: number;
  support3?: number;
  resistance1?: number;
  resistance2?: number;
  resistance3?: number;
  entryTarget?: number;
  stop?: number;
  target1?: number;
  target2?: number;
}

const ENDED_STATUSES: readonly number[] = [
  ESignalOrderStatus.CLOSEDFLAT,
  ESignalOrderStatus.CLOSEDLOSS,
  ESignalOrderStatus.CLOSEDPROFIT,
  ESignalOrderStatus.EXPIRED,
];

export const hasSignalEnded = (status: number) => ENDED_STATUSES.includes(status);

/** Also for a status that this version of the app doesn't know. */
export const copyToTradeAllowed = (status: number) => !hasSignalEnded(status);

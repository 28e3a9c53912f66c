import { ApiRequest } from "../core/api/request";
import { aList, aRecord, aText } from "../core/api/shapes";
import type { EPasswordType, TradingAccountBalances } from "../model/session";

/** Money is in the account's currency. */
export interface AccountStatistics {
  /** The number or name of the login */
  user: number | string;
  accountBalance?: TradingAccountBalances;
  credit: number;
  deposit: number;
  withdrawal: number;
  realisedProfit: number;
}

export const statisticsAPI = {
  statisticsAccount: (signal: AbortSignal) =>
    ApiRequest.get("/api/statistics/v1/account", { signal, expects: aRecord<AccountStatistics>() }),
  profitsStatistics: (params: { days: number }, signal: AbortSignal) =>
    ApiRequest.get("/api/statistics/v1/profits", {
      params,
      signal,
      expects: aList,
      asItCame: true,
    }),
  assetsStatistics: (signal: AbortSignal) =>
    ApiRequest.get("/api/statistics/v1/daily", { signal, asItCame: true }),
};

export interface LinkAccountRequest {
  metatraderId: number;
  password: string;
}

const LINK = "/api/account/link/v1";

export const linkAccountAPI = {
  link: (body: LinkAccountRequest) => ApiRequest.post(LINK, body),
  /** Renews a link that has expired, or whose account has another password now. */
  verify: (body: LinkAccountRequest) => ApiRequest.post(`${LINK}/verify`, body),
  remove: (params: { metatraderId: number; passwordType: EPasswordType; serverId?: number }) =>
    ApiRequest.delete(LINK, { params }),
};

export const demoSignupUrl = () => ApiRequest.get("/api/signup/v1/url/demo", { expects: aText });

/**
 * Where this user manages the account's funds, "" when the broker has no such page. The address is
 * personal and expires: ask for a new one at each tap, and write it nowhere.
 */
export const paymentUrl = (signal?: AbortSignal) =>
  ApiRequest.get("/api/payment/v1/url", { signal, expects: aText });

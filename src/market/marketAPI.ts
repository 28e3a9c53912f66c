import { ApiRequest } from "../core/api/request";
import type { EWatchlistFilter, ESymbolType, SymbolDetails, SymbolListItem } from "../model/symbol";

interface ReadOptions {
  signal?: AbortSignal;
}

/** What the hide request's `values` name. */
export const EHideType = { CATEGORY: "CATEGORY", SYMBOL: "SYMBOL" } as const;
export type EHideType = (typeof EHideType)[keyof typeof EHideType];

export const symbolsAPI = {
  /** Without those that the user has hidden. */
  symbols: (options?: ReadOptions) =>
    ApiRequest.get<SymbolListItem[]>("/api/market/v1/symbols", options),
  allSymbols: (options?: ReadOptions) =>
    ApiRequest.get<SymbolListItem[]>("/api/market/v1/symbols/all", options),
};

export const symbolCategories = (options?: ReadOptions) =>
  ApiRequest.get<{ symbolTypeList?: ESymbolType[] }>("/api/market/v1/symbol/category", options);

export const symbolDetail = (params: { symbol: string }, options?: ReadOptions) =>
  ApiRequest.get<SymbolDetails>("/api/market/v1/symbol/detail", { ...options, params });

/** For an order that exists: also given when its symbol can't be traded any more. */
export const symbolOrderDetails = (params: { symbol: string }, options?: ReadOptions) =>
  ApiRequest.get<SymbolDetails>("/api/market/v1/symbol/order/detail", { ...options, params });

export const watchlistAPI = {
  items: (params: { code: EWatchlistFilter }, options?: ReadOptions) =>
    ApiRequest.get<SymbolListItem[]>("/api/market/v1/watchlists", { ...options, params }),
  add: (body: { symbol: string }) => ApiRequest.post("/api/market/v1/watchlist", body),
  delete: (params: { symbol: string }) => ApiRequest.delete("/api/market/v1/watchlist", { params }),
};

export const search = (params: { text: string }, options?: ReadOptions) =>
  ApiRequest.get<SymbolListItem[]>("/api/market/v1/symbols/search", { ...options, params });

export const hideAPI = {
  /** `values` are the whole hidden set from now on, not what is added to it. */
  hide: (body: { showAll: boolean; type: EHideType; values: string[] }) =>
    ApiRequest.post("/api/market/v1/hide", body),
};

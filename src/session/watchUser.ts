import { getToken } from "../core/storage";
import type { TradingAccount } from "../model/session";
import { isSameAccount } from "./accounts/sameAccount";
import { authService } from "./auth";

/**
 * To be called when a request leaves. What it gives says whether another user has signed in since,
 * who mustn't learn how that request went. A change of account makes no other user.
 */
export function watchUser() {
  const { selectedTradingAccount } = authService.context;
  return () => {
    const accounts = authService.context.userProfile?.tradingAccounts ?? [];
    const isOwn = (one: TradingAccount) =>
      selectedTradingAccount !== undefined && isSameAccount(one, selectedTradingAccount);
    // With a token and no accounts yet, somebody is just signing in.
    return getToken() !== "" && !accounts.some(isOwn);
  };
}

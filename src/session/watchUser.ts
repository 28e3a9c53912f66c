import { getToken } from "../core/storage";
import { isSameEntry } from "./accounts/sameAccount";
import { authService } from "./auth";

/**
 * To be called when a request leaves. What it gives says whether another user has signed in since,
 * who mustn't learn how that request went. A change of account makes no other user.
 */
export function watchUser() {
  const { selectedTradingAccount } = authService.context;
  return () => {
    const accounts = authService.context.userProfile?.tradingAccounts ?? [];
    // With a token and no accounts yet, somebody is just signing in.
    return getToken() !== "" && !accounts.some((one) => isSameEntry(one, selectedTradingAccount));
  };
}

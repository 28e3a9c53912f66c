import type { ApiResponse } from "../core/api/request";
import { resultOf } from "../core/api/result";
import type { Result } from "../core/api/result";
import { t } from "../core/language/translation";
import { currentSessionNumber } from "../core/state/lifecycle";
import { getToken } from "../core/storage";
import { isSameEntry } from "../session/accounts/tradingAccounts";
import { authService } from "../session/auth";
import { tradeAccepted } from "./events";

/** The broker may have carried the request out. */
export const isOutcomeUnknown = (result: Result<unknown>) =>
  !result.success && result.error?.isOutcomeUnknown === true;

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

/** How a request that changes orders has ended. An unknown outcome never invites to try again. */
export async function tradeResultOf<Data>(
  request: Promise<ApiResponse<Data>>,
): Promise<Result<Data>> {
  const sentAt = performance.now();
  const session = currentSessionNumber();
  const result = await resultOf(request);
  if (result.success && session === currentSessionNumber()) tradeAccepted.announce({ sentAt });
  if (result.success || !isOutcomeUnknown(result) || result.error?.status === "timeout") {
    return result;
  }
  return { ...result, message: t("An error occurred while processing the request.") };
}

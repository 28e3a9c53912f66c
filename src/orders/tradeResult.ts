import type { ApiResponse } from "../core/api/request";
import { resultOf } from "../core/api/result";
import type { Result } from "../core/api/result";
import { t } from "../core/language/translation";
import { currentSessionNumber } from "../core/state/lifecycle";
import { tradeAccepted } from "./events";

/** The broker may have carried the request out. */
export const isOutcomeUnknown = (result: Result<unknown>) =>
  !result.success && result.error?.isOutcomeUnknown === true;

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

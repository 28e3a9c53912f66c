import { ECommonResponseCode, mapResponseCodeToMessage } from "../core/api/responseCodes";
import type { Result } from "../core/api/result";
import { companyService } from "../core/company/company";
import { t } from "../core/language/translation";
import { getOrderErrorTitle } from "../core/orderLabels";
import { showOrderToast } from "../orders/orderToast";
import { isOutcomeUnknown } from "../orders/tradeResult";

interface Announcement {
  title: string;
  message: string;
}

function announcementOf(result: Result<unknown>, success: Announcement): Announcement {
  if (!result.success) {
    // "Invalid order" would say that nothing has happened.
    const title = isOutcomeUnknown(result)
      ? t("System General Error")
      : getOrderErrorTitle(result.code);
    return { title, message: result.message };
  }
  return result.code === ECommonResponseCode.MT5_10010
    ? { ...success, message: `${success.message} ${mapResponseCodeToMessage(result.code)}` }
    : success;
}

/** Tells how an order went, over whichever screen the trader is on by then. */
export function showNotification(result: Result<unknown>, success: Announcement, delayMs: number) {
  // Centroid deals after it has answered, and its order message tells what came of it.
  if (result.success && companyService.isCentroid) return;
  const type = result.success ? "success" : "error";
  showOrderToast({ ...announcementOf(result, success), type }, delayMs);
}

/** What may come into the place for alerts. */
export type AlertKind =
  /** A form, a question or a sheet that the trader has opened. */
  | "window"
  | "bulkQuestion"
  | "bulkResult"
  /** Answers a tap in the same moment, as a refused input does. */
  | "answer"
  | "orderFailure"
  | "orderSuccess"
  /** How something else has ended that began a while ago. */
  | "outcome"
  /** Figures, accounts or the profile couldn't be read, while signed in. */
  | "failedRead";

const OPENED_BY_TRADER: readonly AlertKind[] = ["window", "bulkQuestion", "answer"];

export const isOrderNews = (kind: AlertKind) => kind === "orderFailure" || kind === "orderSuccess";
export const isLateOutcome = (kind: AlertKind) => kind === "outcome" || kind === "bulkResult";

/**
 * Whether something takes the place of what is on show, comes after it, or is left out. What is on show
 * may be out of sight.
 */
export function decide(onShow: AlertKind | undefined, coming: AlertKind, isInSight: boolean) {
  if (!onShow || OPENED_BY_TRADER.includes(coming)) return "show";
  if (coming === "failedRead") return "drop";
  const isBulk = onShow === "bulkQuestion" || onShow === "bulkResult";
  // The lists tell of it.
  if (isBulk && coming === "orderSuccess") return "drop";
  if (isBulk || onShow === "window") return "wait";
  // The trader would take the success for that of the order that was refused.
  if (onShow === "orderFailure" && coming === "orderSuccess" && !isInSight) return "wait";
  return isOrderNews(onShow) && !isOrderNews(coming) ? "wait" : "show";
}

import { useValueAfterPaint } from "../../ui/loading/useValueAfterPaint";
import { useMarketingWithKeys } from "./marketing";
import type { MarketingContext } from "./marketing";

/** Advertisements and prices arrive together on Home, and the prices are drawn first. */
export function useMarketingAfterPaint<Key extends keyof MarketingContext>(key: Key) {
  return useValueAfterPaint(useMarketingWithKeys([key])[key]);
}

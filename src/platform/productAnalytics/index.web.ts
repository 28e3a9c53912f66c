import type { CreateAnalyticsClient } from "./types";

export type * from "./types";

/** A browser has no SDK. In a trial build, whoever opens the page may put a recorder in its place. */
export const createAnalyticsClient: CreateAnalyticsClient = () => {
  const recorder = process.env.EXPO_PUBLIC_TRIAL ? window.marketloomAnalytics : undefined;
  if (!recorder) throw new Error("A browser has no such kit");
  return recorder.client;
};

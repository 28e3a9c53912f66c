import type { CreateAnalyticsClient } from "./types";

export type * from "./types";

export const createAnalyticsClient: CreateAnalyticsClient = () => {
  console.info("Analytics: a browser has no kit, nothing is sent");
  return { track() {}, identify() {}, registerSuperProperties() {}, setProfile() {} };
};

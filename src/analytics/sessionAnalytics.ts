import { guarded } from "./guard";
import { superPropertiesTracker, userTracker } from "./trackers/user";

/**
 * The part of `mixpanelAnalysisService` that signing in and out needs. The session imports it alone,
 * so that the app starts without what orders and charts report.
 */
export const sessionAnalytics = {
  user: guarded("user", userTracker),
  superProperties: guarded("superProperties", superPropertiesTracker),
};

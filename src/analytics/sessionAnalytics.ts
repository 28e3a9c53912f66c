import { guarded } from "./guard";
import { superPropertiesTracker, userTracker } from "./trackers/user";

/**
 * The trackers for login, logout and account switches. The services in `session/` import only
 * these, so that the app starts without loading the trackers for orders and charts.
 */
export const sessionAnalytics = {
  user: guarded("user", userTracker),
  superProperties: guarded("superProperties", superPropertiesTracker),
};

import { buildSettings } from "../platform/buildSettings";
import { createAnalyticsClient } from "../platform/productAnalytics";
import type { AnalyticsClient } from "../platform/productAnalytics";
import type { EMixpanelEventNames, EMixpanelProperties } from "./vocabulary";

/** What is reported about something. A property without a value isn't sent. */
export type AnalyticsProperties = {
  readonly [Property in EMixpanelProperties]?: string | number | boolean;
};

const MISSING_TOKEN =
  "The Mixpanel token is missing. Kindly obtain it from other team members and ensure the MIXPANEL_TOKEN is set in your .env file.";

/** The native side of the SDK would take a missing value for null, and send that. */
const withValues = (properties: AnalyticsProperties) =>
  Object.fromEntries(Object.entries(properties).filter(([, value]) => value != null));

/** The only code that talks to the analytics SDK. Without one, every operation does nothing. */
class NativeMixpanel {
  private readonly trackAutomaticEvents = true;
  private mixpanel?: AnalyticsClient;

  /** Once, before anything is reported. */
  start() {
    const token = buildSettings.MIXPANEL_TOKEN;
    if (!token) {
      // Development builds have no token, and would show an error over the app at every start.
      console[__DEV__ ? "info" : "error"](MISSING_TOKEN);
      return;
    }
    try {
      this.mixpanel = createAnalyticsClient(token, this.trackAutomaticEvents);
    } catch (error) {
      console.error("Analytics: the SDK could not be started", error);
    }
  }

  /** Whether events reach anybody. It stays as it is after the start. */
  get isActive() {
    return this.mixpanel !== undefined;
  }

  track(event: EMixpanelEventNames | undefined, properties?: AnalyticsProperties) {
    if (event) this.mixpanel?.track(event, properties && withValues(properties));
    else console.error("Mixpanel Event name is required");
  }

  identify(distinctId: string) {
    this.mixpanel?.identify(distinctId);
  }

  registerSuperProperties(properties: AnalyticsProperties) {
    this.mixpanel?.registerSuperProperties(withValues(properties));
  }

  setUserProfile(properties: AnalyticsProperties) {
    this.mixpanel?.setProfile(withValues(properties));
  }
}

export const analyticsClient = new NativeMixpanel();

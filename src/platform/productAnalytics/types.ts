/** What an event or a profile tells. */
export type AnalyticsProperties = Readonly<Record<string, string | number | boolean>>;

/** The product analytics service. Nothing comes back, and nobody waits for it. */
export interface AnalyticsClient {
  track(event: string, properties?: AnalyticsProperties): void;
  identify(distinctId: string): void;
  registerSuperProperties(properties: AnalyticsProperties): void;
  setProfile(properties: AnalyticsProperties): void;
}

/** Throws where there is no SDK. */
export type CreateAnalyticsClient = (token: string, automaticEvents: boolean) => AnalyticsClient;

declare global {
  interface Window {
    /** Set before the app starts, in a trial build: the token to run with, and who hears the calls. */
    marketloomAnalytics?: { token: string; client: AnalyticsClient };
  }
}

/** What an event or a profile tells; a property without a value isn't sent. */
export type AnalyticsProperties = Readonly<
  Record<string, string | number | boolean | null | undefined>
>;

/** The product analytics service. Nothing comes back, and no failure reaches the caller. */
export interface AnalyticsClient {
  track(event: string, properties?: AnalyticsProperties): void;
  identify(distinctId: string): void;
  registerSuperProperties(properties: AnalyticsProperties): void;
  setProfile(properties: AnalyticsProperties): void;
}

export type CreateAnalyticsClient = (token: string, automaticEvents: boolean) => AnalyticsClient;

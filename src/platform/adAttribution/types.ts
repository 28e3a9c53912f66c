/** The service that tells advertisers which of their advertisements brought a registration. */
export interface AdAttribution {
  start(appToken: string, environment: "production" | "sandbox"): void;
  /** To be called when the app's root goes away. */
  release(): void;
  trackEvent(eventToken: string): void;
}

/** Throws where the build doesn't hold the kit. */
export type LoadAdAttribution = () => AdAttribution;

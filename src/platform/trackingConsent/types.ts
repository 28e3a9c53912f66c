/** The user's answer. "unavailable" means that the app can't ask: tracking is allowed then. */
export type TrackingConsentStatus = "authorized" | "denied" | "not-determined" | "unavailable";

/** The system's question whether the app may track the user for advertising. */
export interface TrackingConsent {
  status(): Promise<TrackingConsentStatus>;
  ask(): Promise<TrackingConsentStatus>;
}

/** "unavailable" where nobody asks: there, advertisers may be told. */
export type TrackingConsentStatus = "authorized" | "denied" | "not-determined" | "unavailable";

/** The system's own question whether the user's way to the app may be told to advertisers. */
export interface TrackingConsent {
  status(): Promise<TrackingConsentStatus>;
  ask(): Promise<TrackingConsentStatus>;
}

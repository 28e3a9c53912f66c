import type { TrackingConsent } from "./types";

export type * from "./types";

export const trackingConsent: TrackingConsent = {
  status: async () => "unavailable",
  ask: async () => "unavailable",
};

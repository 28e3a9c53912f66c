import type * as Kit from "expo-tracking-transparency";

import { hasKit } from "../buildSettings";
import type { TrackingConsent, TrackingConsentStatus } from "./types";

export type * from "./types";

const load = (): typeof Kit | undefined => {
  if (!hasKit("trackingConsent")) return undefined;
  const kit: typeof Kit = require("expo-tracking-transparency");
  return kit.isAvailable() ? kit : undefined;
};

const statuses: Record<Kit.PermissionResponse["status"], TrackingConsentStatus> = {
  granted: "authorized",
  denied: "denied",
  undetermined: "not-determined",
};

export const trackingConsent: TrackingConsent = {
  async status() {
    const kit = load();
    return kit ? statuses[(await kit.getTrackingPermissionsAsync()).status] : "unavailable";
  },
  async ask() {
    const kit = load();
    return kit ? statuses[(await kit.requestTrackingPermissionsAsync()).status] : "unavailable";
  },
};

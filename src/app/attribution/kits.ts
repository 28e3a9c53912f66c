import { adjustTracker } from "../../analytics/adAttribution";
import { appsFlyerTracker } from "../../analytics/installAttribution";
import { startSocialEvents } from "../../analytics/socialEvents";
import { checkIsIos } from "../../core/device";
import { trackingConsent } from "../../platform/trackingConsent";

export type AttributionKits = { appsFlyer: boolean; adjust: boolean; socialEvents: boolean };

/** Milliseconds in which the kit gets ready. */
const HEAD_START = 2000;

/** Also where nobody asks. Where tracking is restricted the system says no by itself. */
async function isTrackingAllowed() {
  const known = await trackingConsent.status();
  const isOpen = known === "not-determined" || known === "denied";
  const answer = isOpen ? await trackingConsent.ask() : known;
  return answer === "authorized" || answer === "unavailable";
}

/** Starts the kits if the user agrees, and gives what ends them. */
export async function startAttribution(kits: AttributionKits): Promise<() => void> {
  if (!(await isTrackingAllowed())) return () => {};
  const session = { af_device_type: checkIsIos() ? "IOS" : "ANDROID" };
  if (kits.appsFlyer) {
    appsFlyerTracker.init();
    setTimeout(() => appsFlyerTracker.trackSessionStart(session), HEAD_START);
  }
  if (kits.adjust) adjustTracker.init(checkIsIos());
  if (kits.socialEvents) void startSocialEvents();
  return () => {
    if (kits.appsFlyer) appsFlyerTracker.trackSessionEnd(session);
    if (kits.adjust) adjustTracker.unmount();
  };
}

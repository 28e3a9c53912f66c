import { adjustTracker } from "../../analytics/adAttribution";
import { appsFlyerTracker } from "../../analytics/installAttribution";
import { startSocialEvents } from "../../analytics/socialEvents";
import { checkIsIos } from "../../core/device";
import { appState } from "../../platform/appState";
import { push } from "../../platform/push";
import { trackingConsent } from "../../platform/trackingConsent";

export type AttributionKits = { appsFlyer: boolean; adjust: boolean; socialEvents: boolean };

/** The kit gets ready meanwhile. */
const SESSION_START_DELAY_MS = 2000;

/** While another question of the system's stands, iOS shows none and answers "not determined". */
async function ask() {
  await push.permissionSettled();
  await appState.whenActive();
  return trackingConsent.ask();
}

/** Also where nobody asks. Where tracking is restricted the system says no by itself. */
async function isTrackingAllowed() {
  const known = await trackingConsent.status();
  const isOpen = known === "not-determined" || known === "denied";
  const answer = isOpen ? await ask() : known;
  return answer === "authorized" || answer === "unavailable";
}

function runInstallAttribution(end: AbortSignal) {
  const session = { af_device_type: checkIsIos() ? "IOS" : "ANDROID" };
  appsFlyerTracker.init();
  const starting = setTimeout(() => {
    appsFlyerTracker.trackSessionStart(session);
    end.addEventListener("abort", () => appsFlyerTracker.trackSessionEnd(session));
  }, SESSION_START_DELAY_MS);
  end.addEventListener("abort", () => clearTimeout(starting));
}

/** Runs the kits from the user's consent until `end`. A consent that comes after it starts nothing. */
export async function startAttribution(kits: AttributionKits, end: AbortSignal) {
  if (end.aborted || !(await isTrackingAllowed()) || end.aborted) return;
  if (kits.appsFlyer) runInstallAttribution(end);
  if (kits.adjust) {
    adjustTracker.init(checkIsIos());
    end.addEventListener("abort", () => adjustTracker.unmount());
  }
  if (kits.socialEvents) void startSocialEvents();
}

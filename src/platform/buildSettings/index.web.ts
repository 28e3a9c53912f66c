import { appConfig } from "../appConfig";
import type { BuildSettings, NativeKit } from "./types";

export type * from "./types";

/**
 * The broker that serves the page is the one it trades with. Builds name the local broker by its
 * usual address; here its port may be any, and only the machine's name is kept: the fallback domains
 * differ by that alone.
 */
function ofThisPage(setting: string) {
  const address = URL.parse(setting);
  if (!address || !["127.0.0.1", "localhost"].includes(address.hostname)) return setting;
  address.port = window.location.port;
  return address.href.replace(/\/$/, "");
}

const settings: BuildSettings = Object.fromEntries(
  Object.entries(appConfig.extra?.settings ?? {}).map(([name, value]) => [name, ofThisPage(value)]),
);

const origin = window.location.origin;
const analyticsOnTrial = process.env.EXPO_PUBLIC_TRIAL ? window.marketloomAnalytics : undefined;

export const buildSettings: BuildSettings = {
  ...settings,
  DOMAIN: origin,
  API_DOMAIN: origin,
  STATIC_DOMAIN: origin,
  ...(analyticsOnTrial && { MIXPANEL_TOKEN: analyticsOnTrial.token }),
};

/** The native kits are the phones'. */
export const hasKit = (_kit: NativeKit) => false;

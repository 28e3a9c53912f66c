import Constants from "expo-constants";
import type { BuildSettings, NativeKit } from "./types";

export type * from "./types";

const extra: { settings?: BuildSettings } = Constants.expoConfig?.extra ?? {};

/** The broker that serves the page is the one it trades with, whatever its port. */
const origin = window.location.origin;

export const buildSettings: BuildSettings = {
  ...extra.settings,
  DOMAIN: origin,
  API_DOMAIN: origin,
  STATIC_DOMAIN: origin,
};

/** The native kits are the phones'. */
export const hasKit = (_kit: NativeKit) => false;

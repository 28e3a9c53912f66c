import Constants from "expo-constants";
import type { BuildSettings, NativeKit } from "./types";

export type * from "./types";

const extra: { settings?: BuildSettings; kits?: NativeKit[] } = Constants.expoConfig?.extra ?? {};

export const buildSettings: BuildSettings = extra.settings ?? {};

export const hasKit = (kit: NativeKit) => extra.kits?.includes(kit) ?? false;

import { appConfig } from "../appConfig";
import type { BuildSettings, NativeKit } from "./types";

export type * from "./types";

export const buildSettings: BuildSettings = appConfig.extra?.settings ?? {};

export const hasKit = (kit: NativeKit) => appConfig.extra?.kits?.includes(kit) ?? false;

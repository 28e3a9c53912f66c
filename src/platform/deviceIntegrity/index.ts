import { isRootedExperimentalAsync } from "expo-device";

import type { IsDeviceCompromised } from "./types";

// A check that fails says nothing about the device, and must not lock its owner out.
export const isDeviceCompromised: IsDeviceCompromised = () =>
  isRootedExperimentalAsync().catch(() => false);

import type { IsDeviceCompromised } from "./types";

export const isDeviceCompromised: IsDeviceCompromised = async () => false;

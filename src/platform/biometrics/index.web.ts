import { buildSettings } from "../buildSettings";
import type { BiometricSensor, Biometrics } from "./types";

export type * from "./types";

declare global {
  interface Window {
    /**
     * A sensor for trying biometric login in a browser, which has none: set it in the page before
     * use. `accepts` is what the owner answers to each prompt. Builds for traders ignore it.
     */
    marketloomSensor?: { kind: BiometricSensor; accepts: boolean };
  }
}

const sensorOnTrial = () =>
  buildSettings.ENVIRONMENT === "prod" ? undefined : window.marketloomSensor;

export const biometrics: Biometrics = {
  async sensor() {
    return sensorOnTrial()?.kind ?? "NONE";
  },
  async confirmOwner() {
    return sensorOnTrial()?.accepts ?? false;
  },
};

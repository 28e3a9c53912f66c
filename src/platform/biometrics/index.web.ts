import { buildSettings } from "../buildSettings";
import type { Biometrics } from "./types";

export type * from "./types";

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

import type { Biometrics } from "./types";

export type * from "./types";

const sensorOnTrial = () =>
  __DEV__ || process.env.EXPO_PUBLIC_TRIAL ? window.marketloomSensor : undefined;

export const biometrics: Biometrics = {
  async sensor() {
    return sensorOnTrial()?.kind ?? "NONE";
  },
  async confirmOwner() {
    return sensorOnTrial()?.accepts ?? false;
  },
};

import { t } from "../../core/language/translation";
import type { BiometricSensor } from "../../platform/biometrics";

export const EBiometricsType = {
  BIOMETRICS: "BIOMETRICS",
  FACE_ID: "FACE_ID",
  TOUCH_ID: "TOUCH_ID",
  NOT_SUPPORT: "NOT_SUPPORT",
} as const;
export type EBiometricsType = (typeof EBiometricsType)[keyof typeof EBiometricsType];

export const biometricsTypeOf: Record<BiometricSensor, EBiometricsType> = {
  FACE: EBiometricsType.FACE_ID,
  TOUCH: EBiometricsType.TOUCH_ID,
  GENERIC: EBiometricsType.BIOMETRICS,
  NONE: EBiometricsType.NOT_SUPPORT,
};

const BIOMETRICS_SETTINGS_LABELS = {
  BIOMETRICS: { title: "Biometrics", description: "Enable Biometrics to login" },
  FACE_ID: { title: "Face ID", description: "Enable Face ID to login" },
  TOUCH_ID: { title: "Touch ID", description: "Enable Touch ID to login" },
  NOT_SUPPORT: { title: "Biometrics", description: "Biometrics not supported on this device" },
} as const;

export const mapBiometricsSettingsToDisplay = (type: EBiometricsType) => {
  const { title, description } = BIOMETRICS_SETTINGS_LABELS[type];
  return { title: t(title), description: t(description) };
};

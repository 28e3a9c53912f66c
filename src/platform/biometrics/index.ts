import {
  BIOMETRY_TYPE,
  getGenericPassword,
  getSupportedBiometryType,
  resetGenericPassword,
  setGenericPassword,
} from "react-native-keychain";

import { appState } from "../appState";
import { ownerLock } from "./ownerLock";
import type { BiometricSensor, Biometrics } from "./types";

export type * from "./types";

const sensors: Record<BIOMETRY_TYPE, BiometricSensor> = {
  [BIOMETRY_TYPE.FACE_ID]: "FACE",
  [BIOMETRY_TYPE.FACE]: "FACE",
  [BIOMETRY_TYPE.TOUCH_ID]: "TOUCH",
  [BIOMETRY_TYPE.FINGERPRINT]: "TOUCH",
  [BIOMETRY_TYPE.IRIS]: "GENERIC",
  [BIOMETRY_TYPE.OPTIC_ID]: "GENERIC",
};

/** An entry without content: only its lock matters. */
const probe = { service: "biometric_probe" };

export const biometrics: Biometrics = {
  async sensor() {
    const kind = await getSupportedBiometryType().catch(() => null);
    return kind === null ? "NONE" : sensors[kind];
  },

  // The keychain has no prompt of its own; it shows one to whoever opens a locked entry.
  async confirmOwner(prompt) {
    try {
      await setGenericPassword("owner", "present", { ...probe, ...ownerLock });
      // In the background Android drops the prompt, and no entry can be read or written any more.
      await appState.whenActive();
      const entry = await getGenericPassword({ ...probe, authenticationPrompt: prompt });
      return entry !== false;
    } catch {
      return false;
    } finally {
      await resetGenericPassword(probe).catch(() => false);
    }
  },
};

import { t } from "../../core/language/translation";
import { EStorageKey, getStoredValue, setStoredValue } from "../../core/storage";
import { biometrics } from "../../platform/biometrics";
import { secureStore } from "../../platform/secureStore";
import type { Credentials } from "../../platform/secureStore";
import { getRememberedCredentials } from "../login/credentials";

type ResultListener = (isEnabled: boolean) => void;

/** The texts of every prompt for a finger or face. */
export const biometricsPasscodeOptions = () => ({
  title: t("Authentication needed"),
  cancel: t("Cancel"),
});

export const getBiometricEnable = () => getStoredValue(EStorageKey.BIOMETRICS_ENABLE) === true;

/** Who switches it off expects the password behind it to be gone. */
export async function storeBiometricEnable(isEnabled: boolean) {
  setStoredValue(EStorageKey.BIOMETRICS_ENABLE, isEnabled);
  if (isEnabled) return;
  await secureStore
    .removeBiometricEntry()
    .catch(() => console.error("The credentials for biometric login couldn't be removed"));
}

/** Asks the owner first. A prompt that is cancelled switches biometric login off. */
async function enableFor(credentials: Credentials): Promise<boolean> {
  const isEnabled = await biometrics
    .confirmOwner(biometricsPasscodeOptions())
    .then(async (isOwner) => {
      if (isOwner) await secureStore.setBiometricEntry(credentials);
      return isOwner;
    })
    .catch(() => false);
  await storeBiometricEnable(isEnabled);
  return isEnabled;
}

/** The switch in the settings. It stays off until somebody has signed in with a password. */
export async function setBiometricGeneric(enable: boolean, onResult: ResultListener) {
  const credentials = enable ? await getRememberedCredentials() : undefined;
  if (credentials) {
    onResult(await enableFor(credentials));
  } else {
    await storeBiometricEnable(false);
    onResult(false);
  }
}

/** After a change of password: the entry takes over the remembered one. */
export async function forceSetBiometricPassword(onResult?: ResultListener) {
  const credentials = await getRememberedCredentials();
  if (!credentials) return;
  const isEnabled = await enableFor(credentials);
  onResult?.(isEnabled);
}

/**
 * Keeps the entry up to date during a login by password, before the session remembers the new
 * credentials. The same user needn't wait for the prompt; another one takes the entry over, or ends it.
 */
export async function syncBiometricCredentials(userId: string, password: string) {
  const rememberedUserId = getStoredValue(EStorageKey.USER_ID);
  if (!getBiometricEnable() || !rememberedUserId) return;
  const enabled = enableFor({ userId, password });
  if (userId !== rememberedUserId) await enabled;
}

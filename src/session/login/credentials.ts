import { EStorageKey, getStoredValue, removeStoredValue, setStoredValue } from "../../core/storage";
import { secureStore } from "../../platform/secureStore";
import type { Credentials } from "../../platform/secureStore";

const isSet = (key: "REMEMBER_ME" | "LOGIN_WANTED" | "LOGIN_IS_OWN" | "BIOMETRICS_ENABLE") =>
  getStoredValue(EStorageKey[key]) === true;

/**
 * Of the last login by password that wasn't a demo login. Nothing when somebody else has signed in
 * since, in a way that leaves them alone.
 */
export async function getRememberedCredentials(): Promise<Credentials | undefined> {
  if (!isSet("LOGIN_IS_OWN")) return undefined;
  const userId = getStoredValue(EStorageKey.USER_ID);
  const password = await secureStore.getPassword().catch(() => undefined);
  return userId && password ? { userId, password } : undefined;
}

/** For the login form: only who has ticked "Remember me" finds it filled. */
export async function getCredentialsToFillIn(): Promise<Partial<Credentials>> {
  if (!isSet("REMEMBER_ME") || !isSet("LOGIN_WANTED")) return {};
  const password = await secureStore.getPassword().catch(() => undefined);
  return { userId: getStoredValue(EStorageKey.USER_ID), password };
}

/** At a login by password. */
export async function rememberCredentials({ userId, password }: Credentials) {
  // Before the password: cut off in between, it would be filled in beside the former user's name.
  removeStoredValue(EStorageKey.LOGIN_WANTED);
  removeStoredValue(EStorageKey.LOGIN_IS_OWN);
  await secureStore.setPassword(password);
  setStoredValue(EStorageKey.USER_ID, userId);
  setStoredValue(EStorageKey.LOGIN_WANTED, isSet("REMEMBER_ME"));
  setStoredValue(EStorageKey.LOGIN_IS_OWN, true);
}

/** At a login by a one-time code, which goes to this address, or to a demo account. */
export function leaveCredentials(address?: string) {
  const remembered = getStoredValue(EStorageKey.USER_ID)?.toLowerCase();
  const isOwn = address !== undefined && address.toLowerCase() === remembered;
  setStoredValue(EStorageKey.LOGIN_IS_OWN, isOwn);
}

/** When nobody is signed in any more. Biometric login still needs the password. */
export function forgetUnwantedPassword() {
  if (isSet("LOGIN_WANTED") || isSet("BIOMETRICS_ENABLE")) return;
  secureStore
    .removePassword()
    .catch(() => console.error("The password of the last login couldn't be removed"));
}

export function setRememberMe(isWanted: boolean) {
  setStoredValue(EStorageKey.REMEMBER_ME, isWanted);
  if (isWanted) return;
  removeStoredValue(EStorageKey.LOGIN_WANTED);
  forgetUnwantedPassword();
}

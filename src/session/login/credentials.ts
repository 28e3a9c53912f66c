import { EStorageKey, getStoredValue, setStoredValue } from "../../core/storage";
import { secureStore } from "../../platform/secureStore";
import type { Credentials } from "../../platform/secureStore";

/** Of the last login by password that wasn't a demo login. A demo login leaves them alone. */
export async function getRememberedCredentials(): Promise<Credentials | undefined> {
  const userId = getStoredValue(EStorageKey.USER_ID);
  const password = await secureStore.getPassword().catch(() => undefined);
  return userId && password ? { userId, password } : undefined;
}

export async function rememberCredentials({ userId, password }: Credentials) {
  await secureStore.setPassword(password);
  setStoredValue(EStorageKey.USER_ID, userId);
}

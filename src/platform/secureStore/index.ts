import { uuid } from "expo";
import { Platform } from "react-native";
import {
  ACCESSIBLE,
  STORAGE_TYPE,
  getGenericPassword,
  resetGenericPassword,
  setGenericPassword,
} from "react-native-keychain";
import type { MMKV } from "react-native-mmkv";
import { createMMKV, deleteMMKV } from "react-native-mmkv";
import { ownerLock } from "../biometrics/ownerLock";
import type { SecureStore } from "./types";

export type * from "./types";

// Nothing here may travel to another phone, by a backup or otherwise. Entries without a prompt also
// open on a locked phone: a push may wake the app there.
const unlockedOnce = ACCESSIBLE.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY;
const plainEntry = { accessible: unlockedOnce, storage: STORAGE_TYPE.AES_GCM_NO_AUTH };

const services = {
  storeKey: "session_store_key",
  password: "password",
  biometricEntry: "biometric_login",
};

/** The token must be read without waiting, which the keychain can't: it guards the key of this file instead. */
const sessionFile = "marketloom.session";

let session: MMKV | undefined;
let token = "";

/** A key store that is busy may refuse a single read. */
const SECOND_READ_MS = 500;

const readStoreKey = () => getGenericPassword({ service: services.storeKey });

async function openSession() {
  const known = await readStoreKey()
    .catch(async () => {
      await new Promise((resolve) => setTimeout(resolve, SECOND_READ_MS));
      return readStoreKey();
    })
    .catch((error: unknown) => {
      // Its key stayed on the phone that this one was set up from. iOS also fails before the first
      // unlocking, and finds the entry again later.
      if (Platform.OS === "android") return false as const;
      throw error;
    });
  if (known !== false) {
    return createMMKV({
      id: sessionFile,
      encryptionKey: known.password,
      encryptionType: "AES-256",
    });
  }
  // A file without its key, from a restored backup or a wiped keychain, is lost.
  deleteMMKV(sessionFile);
  const encryptionKey = uuid.v4().replaceAll("-", "");
  const kept = await setGenericPassword("session", encryptionKey, {
    service: services.storeKey,
    ...plainEntry,
  });
  if (kept === false) throw new Error("The keychain didn't keep the key of the session");
  return createMMKV({ id: sessionFile, encryptionKey, encryptionType: "AES-256" });
}

let opening: Promise<void> | undefined;

export const secureStore: SecureStore = {
  open() {
    opening ??= openSession().then(
      (file) => {
        session = file;
        token = file.getString("token") ?? "";
      },
      // Without a keychain the session lasts as long as the app runs: better than none, and still secret.
      (error: unknown) => console.error("The session can't be kept on this device:", error),
    );
    return opening;
  },

  getToken: () => token,
  setToken(next) {
    token = next;
    session?.set("token", next);
  },

  async getPassword() {
    const entry = await getGenericPassword({ service: services.password });
    return entry === false ? undefined : entry.password;
  },
  async setPassword(password) {
    await setGenericPassword("password", password, { service: services.password, ...plainEntry });
  },
  async removePassword() {
    await resetGenericPassword({ service: services.password });
  },

  async getBiometricEntry(authenticationPrompt) {
    const entry = await getGenericPassword({
      service: services.biometricEntry,
      authenticationPrompt,
    });
    return entry === false ? undefined : { userId: entry.username, password: entry.password };
  },
  async setBiometricEntry({ userId, password }) {
    const kept = await setGenericPassword(userId, password, {
      service: services.biometricEntry,
      ...ownerLock,
    });
    if (kept === false) throw new Error("The keychain didn't keep the biometric entry");
  },
  async removeBiometricEntry() {
    await resetGenericPassword({ service: services.biometricEntry });
  },
};

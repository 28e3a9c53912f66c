import type { BiometricPrompt } from "../biometrics";

export interface Credentials {
  userId: string;
  password: string;
}

/** The user's secrets. None of them ever lies in the plain key-value store. */
export interface SecureStore {
  /**
   * Must have ended before the token is asked for; the app's start waits for it. After a failure the
   * next call tries again, as does a new token.
   */
  open(): Promise<void>;

  /** The login token of the session, "" while nobody is signed in. Every request reads it. */
  getToken(): string;
  setToken(token: string): void;

  /** The password remembered from the last login, which opens without a prompt. */
  getPassword(): Promise<string | undefined>;
  setPassword(password: string): Promise<void>;
  removePassword(): Promise<void>;

  /** The credentials behind the owner's finger or face. A refused prompt rejects; no entry gives undefined. */
  getBiometricEntry(prompt: BiometricPrompt): Promise<Credentials | undefined>;
  setBiometricEntry(credentials: Credentials): Promise<void>;
  removeBiometricEntry(): Promise<void>;
}

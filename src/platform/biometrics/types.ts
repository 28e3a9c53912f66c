/** What the device can tell its owner by. "GENERIC" is a sensor of another or unknown kind. */
export type BiometricSensor = "FACE" | "TOUCH" | "GENERIC" | "NONE";

/** The texts of the system's prompt, in the user's language. */
export interface BiometricPrompt {
  title: string;
  cancel: string;
}

export interface Biometrics {
  sensor(): Promise<BiometricSensor>;
  /** Asks the owner to prove who they are. A cancelled or failed prompt gives false. */
  confirmOwner(prompt: BiometricPrompt): Promise<boolean>;
}

declare global {
  interface Window {
    /**
     * A sensor for trying biometric login in a browser, which has none: set it in the page before
     * use. `accepts` is what the owner answers to each prompt. Builds for traders ignore it.
     */
    marketloomSensor?: { kind: BiometricSensor; accepts: boolean };
  }
}

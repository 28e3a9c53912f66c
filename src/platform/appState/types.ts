export type AppVisibility = "FOREGROUND" | "BACKGROUND";

export interface AppStateFacility {
  get(): AppVisibility;
  /** Whether the app takes touches. An iPhone's app on its way out no longer does, though it still shows. */
  isActive(): boolean;
  /** Ends once the app takes touches: at once, or when the system's own question above it has gone. */
  whenActive(): Promise<void>;
  /** Tells of every change; the returned function ends that. */
  subscribe(listener: (visibility: AppVisibility) => void): () => void;
  /**
   * Tells when the app takes touches again: after the background, and on iOS also after a call or the
   * app switcher. Only a leaving that happened since the subscription counts.
   */
  subscribeToReturn(listener: () => void): () => void;
}

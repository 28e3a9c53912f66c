export type AppVisibility = "FOREGROUND" | "BACKGROUND";

export interface AppStateFacility {
  get(): AppVisibility;
  /** Tells of every change; the returned function ends that. */
  subscribe(listener: (visibility: AppVisibility) => void): () => void;
}

/** Newer scripts for the installed app, without a new release in the stores. */
export interface OverTheAir {
  isUpdateAvailable(): Promise<boolean>;
  /** Downloads the update; false when it turns out to be the one that runs. */
  fetchUpdate(): Promise<boolean>;
  /** Starts the app again on the fetched update. */
  reload(): Promise<void>;
  /** The running update; "" while the app runs the scripts it was installed with. */
  updateId: string;
}

declare global {
  interface Window {
    /**
     * An update for trying in a browser, which gets none: set it in the page before the app starts. It
     * ends as `fetchUpdate` does. Builds for traders ignore it.
     */
    marketloomUpdate?: Promise<boolean>;
  }
}

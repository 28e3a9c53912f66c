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

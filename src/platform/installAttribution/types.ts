/** The campaign data of an install or a link, as the service names its fields. */
export type LinkData = Readonly<Record<string, unknown>>;

export interface InstallAttributionOptions {
  key: string;
  appId: string | undefined;
  /** "success" or "failure" */
  onInstallData(delivery: { status: string; data: LinkData }): void;
  onInstallFailure(error: unknown): void;
  /** "found", "not_found" or "error" */
  onDeepLink(delivery: { status: string; data: LinkData }): void;
}

/** The service that tells which advertisement or link brought the user. */
export interface InstallAttribution {
  /**
   * The first report waits up to 10 seconds for the user's answer about tracking. A second
   * start replaces the listeners of the first.
   */
  start(options: InstallAttributionOptions): Promise<unknown>;
  logEvent(name: string, values: object): Promise<unknown>;
}

/** Throws where the build doesn't hold the kit. */
export type LoadInstallAttribution = () => InstallAttribution;

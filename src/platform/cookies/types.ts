/** The cookies that the device sends with every request to a domain. */
export interface Cookies {
  /** Keeps the cookie for all paths of the domain, given as an origin. */
  set(domain: string, name: string, value: string): void;
  get(domain: string, name: string): Promise<string | undefined>;
}

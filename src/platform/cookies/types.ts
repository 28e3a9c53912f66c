/** The cookies that the device sends with every request to a domain, which is given as an origin. */
export interface Cookies {
  /** Keeps the cookie for all paths of the domain. */
  set(domain: string, name: string, value: string): void;
}

/**
 * What `modules/cookies` keeps, by origin: on Android in `CookieManager`, which requests and web views
 * share, on iOS in `HTTPCookieStorage`, which only requests use.
 */
export const cookieStore = new Map<string, Map<string, string>>();

export const cookiesModule = {
  set(domain: string, name: string, value: string) {
    const { origin } = new URL(domain);
    cookieStore.set(origin, new Map(cookieStore.get(origin)).set(name, value));
  },
};

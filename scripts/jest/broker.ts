/** The broker of this test file's page, from within the page. */

async function ask(method: string, path: string, body?: object) {
  const reply = await fetch(path, {
    method,
    headers: { "content-type": "application/json" },
    body: body && JSON.stringify(body),
  });
  const { code, message, result } = await reply.json();
  if (code !== "200") throw new Error(`${path}: ${message}`);
  return result;
}

/** Orders something of the broker that a real one does by itself: `control("place", { country: "CN" })`. */
export const control = (name: string, body: object) => ask("POST", `/control/${name}`, body);

/** What has been asked for under a path since the test file began. */
export const requestsUnder = (
  path: string,
): Promise<{ time: number; method: string; path: string; query: string; body?: unknown }[]> =>
  ask("GET", `/control/requests?path=${encodeURIComponent(path)}`);

/** Signs in with the password of all seeded users and gives the token. */
export async function signIn(userId = "trader@example.com"): Promise<string> {
  const login = { source: "ANDROID_APP", userId, password: "Trade-Demo-2026", deviceId: "test" };
  return (await ask("POST", "/api/auth/v1/company/mobile/login", login)).token;
}

declare const replaceBroker: (options: { backend: string }) => Promise<void>;

/** For a test file about several back ends: another broker takes this one's place and address. */
export const openBackEnd = (backend: string) => replaceBroker({ backend });

/** Gives what is asked for under a path from now on. */
export async function watchRequests(path: string) {
  const before = (await requestsUnder(path)).length;
  return async () => (await requestsUnder(path)).slice(before);
}

/** Gives the bodies of the trade requests that reach the broker from now on. */
export async function watchOrders() {
  const before = (await requestsUnder("/api/trade")).length;
  return async () => (await requestsUnder("/api/trade")).slice(before).map(({ body }) => body);
}

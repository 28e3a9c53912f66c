/** Races and odd replies, staged between the app and this test file's broker. */

/** The whole path, or a pattern for path and query. */
type Address = string | RegExp;

interface Interception {
  address: Address;
  method?: string;
  answer(send: () => Promise<Response>, signal?: AbortSignal | null): Promise<Response>;
}

let waiting: Interception[] = [];
let pageFetch: typeof fetch | undefined;

function fits({ address, method }: Interception, url: URL, init: RequestInit) {
  if (method !== undefined && method !== (init.method ?? "GET")) return false;
  return typeof address === "string"
    ? url.pathname === address
    : address.test(url.pathname + url.search);
}

function intercept(interception: Interception) {
  waiting.push(interception);
  if (pageFetch) return;
  const send = (pageFetch = globalThis.fetch);
  globalThis.fetch = (input, init = {}) => {
    const url = new URL(input instanceof Request ? input.url : input, "http://page");
    const found = waiting.find((candidate) => fits(candidate, url, init));
    if (!found) return send(input, init);
    waiting = waiting.filter((candidate) => candidate !== found);
    return found.answer(() => send(input, { ...init, signal: undefined }), init.signal);
  };
}

afterEach(() => {
  waiting = [];
  if (pageFetch) globalThis.fetch = pageFetch;
  pageFetch = undefined;
});

/** Reading it waits for nothing outside the process. */
function responseOf(text: string, init?: ResponseInit) {
  return Object.assign(new Response(text, init), { text: async () => text });
}

/** Ends when all that follows from what has happened so far, and waits for nothing else, has run. */
const settled = () => new Promise((resolve) => setTimeout(resolve));

/**
 * Keeps back the answer to the next such request. The broker carries the request out at once, so the
 * answer tells what was so then, and arrives when the test wants it to.
 */
export function holdAnswer(address: Address, method?: string) {
  const answered = Promise.withResolvers<void>();
  const released = Promise.withResolvers<void>();
  intercept({
    address,
    method,
    answer: (send, signal) =>
      new Promise((resolve, reject) => {
        signal?.addEventListener("abort", () => reject(signal.reason));
        send()
          .then(async (response) => responseOf(await response.text(), response))
          .finally(answered.resolve)
          .finally(() => released.promise)
          .then(resolve, reject);
      }),
  });
  return {
    /** The broker has answered, and the app doesn't know yet. */
    answered: answered.promise,
    /** Ends when the app has taken the answer in. */
    async release() {
      await answered.promise;
      released.resolve();
      await settled();
    },
  };
}

/** Holds the next such request up on its way out: the broker gets it when the test lets it go. */
export function holdRequest(address: Address, method?: string) {
  const left = Promise.withResolvers<void>();
  const released = Promise.withResolvers<void>();
  intercept({
    address,
    method,
    answer: async (send) => {
      left.resolve();
      await released.promise;
      return send();
    },
  });
  return { left: left.promise, release: released.resolve };
}

/** The next such request doesn't reach the broker, and is answered with this body. */
export function answerWith(address: Address, body: unknown, method?: string) {
  intercept({ address, method, answer: async () => responseOf(JSON.stringify(body)) });
}

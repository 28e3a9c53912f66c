import { deviceFacts } from "../deviceFacts";
import { keyValueStore } from "../keyValueStore";
import { secureStore } from "../secureStore";
import type { Push, PushHandler, PushMessage } from "./types";

/**
 * Push messages in a browser. No push service reaches a page on one machine, so the broker plays one,
 * with a stream. A hidden page is an app in the background. An address that ends in "#push=<id>" is a
 * tap on that push: one that starts the app, or brings it back if it runs.
 */

const registrationName = "push_registration";

function registration() {
  const known = keyValueStore.getItem(registrationName);
  return typeof known === "string" ? known : undefined;
}

const send = (method: "POST" | "DELETE", path: string, body: object = {}) =>
  fetch(path, {
    method,
    headers: {
      "Content-Type": "application/json",
      authorization: `Bearer ${secureStore.getToken()}`,
    },
    body: JSON.stringify(body),
  });

function accepted(reply: Response) {
  if (!reply.ok) throw new Error(`The push service answered ${reply.status}`);
  return reply;
}

async function askForRegistration() {
  const deviceId = await deviceFacts.uniqueId();
  const reply = accepted(await send("POST", "/push/registration", { deviceId }));
  const answer: { registration: string } = await reply.json();
  keyValueStore.setItem(registrationName, answer.registration);
  return answer.registration;
}

/** One for the device, however many topics ask for it side by side. */
let asking: Promise<string> | undefined;

async function register() {
  const known = registration();
  if (known !== undefined) return known;
  asking ??= askForRegistration().finally(() => (asking = undefined));
  return asking;
}

const subscribe = (to: string, topic: string) =>
  send("POST", "/push/topics", { registration: to, topic, subscribed: true });

let backgroundHandler: PushHandler | undefined;
const tapHandlers = new Set<PushHandler>();
let stream: EventSource | undefined;

const report = (error: unknown) => console.error("A push led nowhere:", error);

function follow() {
  const known = registration();
  if (!known || !backgroundHandler) return;
  if (stream && stream.readyState !== EventSource.CLOSED) return;
  stream = new EventSource(`/push/stream?registration=${known}`);
  stream.addEventListener("message", (event: MessageEvent<string>) => {
    if (!document.hidden) return; // with the app in sight, its own topics bring the news
    const message: PushMessage = JSON.parse(event.data);
    backgroundHandler?.(message).catch(report);
  });
}

async function takeTappedPush() {
  const id = /^#push=(\w+)$/.exec(window.location.hash)?.[1];
  const known = registration();
  if (id === undefined || known === undefined) return undefined;
  // Or a reload would be another tap.
  history.replaceState(history.state, "", window.location.pathname + window.location.search);
  const message: PushMessage = await accepted(
    await fetch(`/push/messages/${id}?registration=${known}`),
  ).json();
  return message;
}

/**
 * Fetched before the app can find that nobody is signed in, which makes the push service forget this
 * device.
 */
let launchMessage: Promise<PushMessage | void> | undefined = takeTappedPush().catch(report);

async function takeLaunchMessage() {
  const fetched = launchMessage;
  launchMessage = undefined;
  return (await fetched) ?? takeTappedPush();
}

async function handleTap() {
  if (tapHandlers.size === 0) return; // the app still starts, and will take it as what started it
  const message = await takeTappedPush();
  if (message) await Promise.all([...tapHandlers].map((handler) => handler(message)));
}

window.addEventListener("hashchange", () => {
  handleTap().catch(report);
});

export const pushStream: Push = {
  async requestPermission() {},
  async permissionSettled() {},

  handleInBackground(handler) {
    backgroundHandler = handler;
    follow();
  },
  subscribeToTaps(handler) {
    tapHandlers.add(handler);
    return () => tapHandlers.delete(handler);
  },
  takeLaunchMessage,
  tapsHandled() {},

  async subscribeToTopic(topic) {
    const known = await register();
    const reply = await subscribe(known, topic);
    if (reply.status === 404) {
      // The service has forgotten this device, as it does when the broker starts again.
      if (registration() === known) keyValueStore.removeItem(registrationName);
      accepted(await subscribe(await register(), topic));
    } else {
      accepted(reply);
    }
    follow();
  },
  async unsubscribeFromTopic(topic) {
    const known = registration();
    if (known === undefined) return;
    const body = { registration: known, topic, subscribed: false };
    const reply = await send("POST", "/push/topics", body);
    if (reply.status !== 404) accepted(reply); // a forgotten device has no topics
  },
  async deleteRegistration() {
    const known = registration();
    if (known === undefined) return;
    stream?.close();
    stream = undefined;
    keyValueStore.removeItem(registrationName);
    accepted(await send("DELETE", `/push/registration/${known}`));
  },
};

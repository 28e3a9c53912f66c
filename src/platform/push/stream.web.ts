import { deviceFacts } from "../deviceFacts";
import { keyValueStore } from "../keyValueStore";
import { secureStore } from "../secureStore";
import type { Push, PushMessage } from "./types";

/**
 * Push messages in a browser. No push service reaches a page on its own, so the broker plays one
 * with a stream. A hidden page is an app in the background. The address "#push=<id>" is a tap on that
 * push: at the page's start one that starts the app, later one that brings it back.
 */

type Handler = (message: PushMessage) => Promise<void>;

const registrationName = "push_registration";

const registration = () => {
  const known = keyValueStore.getItem(registrationName);
  return typeof known === "string" ? known : undefined;
};

async function send(method: "POST" | "DELETE", path: string, body?: object) {
  const reply = await fetch(path, {
    method,
    headers: {
      "Content-Type": "application/json",
      authorization: `Bearer ${secureStore.getToken()}`,
    },
    body: JSON.stringify(body ?? {}),
  });
  if (!reply.ok) throw new Error(`The push service answered ${reply.status}`);
  return reply;
}

let backgroundHandler: Handler | undefined;
const tapHandlers = new Set<Handler>();
let stream: EventSource | undefined;

const report = (error: unknown) => console.error("A push led nowhere:", error);

function follow() {
  const known = registration();
  if (stream || !known || !backgroundHandler) return;
  stream = new EventSource(`/push/stream?registration=${known}`);
  stream.addEventListener("message", (event: MessageEvent<string>) => {
    if (!document.hidden) return; // with the app in sight, its own topics bring the news
    const message: PushMessage = JSON.parse(event.data);
    backgroundHandler?.(message).catch(report);
  });
}

/** Asks for a registration once, however many topics are subscribed side by side. */
let registering: Promise<string> | undefined;

async function register() {
  const reply = await send("POST", "/push/registration", {
    deviceId: await deviceFacts.uniqueId(),
  });
  const answer: { registration: string } = await reply.json();
  keyValueStore.setItem(registrationName, answer.registration);
  return answer.registration;
}

async function registered() {
  const known = registration();
  if (known) return known;
  registering ??= register().finally(() => (registering = undefined));
  return registering;
}

async function pushOfAddress() {
  const id = /^#push=(.+)$/.exec(window.location.hash)?.[1];
  const known = registration();
  if (!id || !known) return undefined;
  history.replaceState(history.state, "", window.location.pathname + window.location.search);
  const reply = await fetch(`/push/messages/${id}?registration=${known}`);
  if (!reply.ok) return undefined;
  const message: PushMessage = await reply.json();
  return message;
}

async function handleTap() {
  const message = await pushOfAddress();
  if (!message) return;
  await Promise.all([...tapHandlers].map((handler) => handler(message)));
}

window.addEventListener("hashchange", () => {
  handleTap().catch(report);
});

export const pushStream: Push = {
  async requestPermission() {},

  handleInBackground(handler) {
    backgroundHandler = handler;
    follow();
  },
  subscribeToTaps(handler) {
    tapHandlers.add(handler);
    return () => tapHandlers.delete(handler);
  },
  takeLaunchMessage: pushOfAddress,

  async subscribeToTopic(topic) {
    await send("POST", "/push/topics", {
      registration: await registered(),
      topic,
      subscribed: true,
    });
    follow();
  },
  async unsubscribeFromTopic(topic) {
    const known = registration();
    if (known)
      await send("POST", "/push/topics", { registration: known, topic, subscribed: false });
  },
  async deleteRegistration() {
    const known = registration();
    if (!known) return;
    stream?.close();
    stream = undefined;
    keyValueStore.removeItem(registrationName);
    await send("DELETE", `/push/registration/${known}`);
  },
};

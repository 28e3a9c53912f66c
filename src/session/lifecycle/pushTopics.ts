import { pause } from "../../core/state/pause";
import { TaskQueue } from "../../core/state/taskQueue";
import { EStorageKey, getStoredValue, setStoredValue } from "../../core/storage";
import { push } from "../../platform/push";

/**
 * A login right after a logout must not subscribe while the logout still unsubscribes: the device
 * would end without topics. So all of this happens strictly one after the other.
 */
const queue = new TaskQueue();

const ANSWER_LIMIT_MS = 30_000;

/** Whether the push service has answered in time: without a network it may never do so. */
async function isAnswered(call: Promise<void>) {
  const limit = new AbortController();
  const answered = call.then(() => true);
  const late = pause(ANSWER_LIMIT_MS, limit.signal).then(() => false);
  return Promise.race([answered, late]).finally(() => limit.abort());
}

const recordedTopics = () =>
  (getStoredValue(EStorageKey.FCM_TOPICS) ?? "").split(",").filter((topic) => topic !== "");

/** The device's own record: the profile that named the topics is gone when they are dropped. */
export function updateSubscribedFCMTopics(topic: string, isSubscribed: boolean) {
  const others = recordedTopics().filter((recorded) => recorded !== topic);
  if (isSubscribed && recordedTopics().includes(topic)) return;
  setStoredValue(EStorageKey.FCM_TOPICS, [...others, ...(isSubscribed ? [topic] : [])].join(","));
}

/** Recorded first: what is never answered may be carried out all the same, and is to be dropped one day. */
async function subscribe(topic: string) {
  const wasRecorded = recordedTopics().includes(topic);
  updateSubscribedFCMTopics(topic, true);
  try {
    await isAnswered(push.subscribeToTopic(topic));
  } catch (error) {
    if (!wasRecorded) updateSubscribedFCMTopics(topic, false);
    // Never with the topic's name, which nobody may guess: errors go to the monitoring.
    console.error("Failed to subscribe to FCM topic", error);
  }
}

async function unsubscribe(topic: string) {
  try {
    const isDone = await isAnswered(push.unsubscribeFromTopic(topic));
    if (isDone) updateSubscribedFCMTopics(topic, false);
  } catch (error) {
    console.error("Failed to unsubscribe to FCM topic", error);
  }
}

export const subscribeFromFCMTopics = (topics: readonly string[]) =>
  queue.run(async () => {
    await Promise.all(topics.map(subscribe));
  });

export const unsubscribeFromFCMTopics = () =>
  queue.run(async () => {
    const topics = recordedTopics();
    if (topics.length === 0) return;
    await Promise.all(topics.map(unsubscribe));
    await isAnswered(push.deleteRegistration()).catch((error: unknown) =>
      console.error("The push registration stays:", error),
    );
  });

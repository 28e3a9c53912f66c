import { TaskQueue } from "../../core/state/taskQueue";
import { EStorageKey, getStoredValue, setStoredValue } from "../../core/storage";
import { push } from "../../platform/push";

/**
 * A login right after a logout must not subscribe while the logout still unsubscribes: the device
 * would end without topics. So all of this happens strictly one after the other.
 */
const queue = new TaskQueue();

const recordedTopics = () =>
  (getStoredValue(EStorageKey.FCM_TOPICS) ?? "").split(",").filter((topic) => topic !== "");

/** The device's own record: the profile that named the topics is gone when they are dropped. */
export function updateSubscribedFCMTopics(topic: string, isSubscribed: boolean) {
  const others = recordedTopics().filter((recorded) => recorded !== topic);
  if (isSubscribed && recordedTopics().includes(topic)) return;
  setStoredValue(EStorageKey.FCM_TOPICS, [...others, ...(isSubscribed ? [topic] : [])].join(","));
}

async function subscribe(topic: string) {
  try {
    await push.subscribeToTopic(topic);
    updateSubscribedFCMTopics(topic, true);
  } catch (error) {
    console.error(`Failed to subscribe to FCM topic "${topic}"`, error);
  }
}

async function unsubscribe(topic: string) {
  try {
    await push.unsubscribeFromTopic(topic);
    updateSubscribedFCMTopics(topic, false);
  } catch (error) {
    console.error(`Failed to unsubscribe to FCM topic "${topic}"`, error);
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
    await push
      .deleteRegistration()
      .catch((error: unknown) => console.error("The push registration stays:", error));
  });

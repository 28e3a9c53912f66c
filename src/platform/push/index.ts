import {
  getBadgeCountAsync,
  requestPermissionsAsync,
  setBadgeCountAsync,
} from "expo-notifications";
import type * as Messaging from "@react-native-firebase/messaging";
import { hasKit } from "../buildSettings";
import type { Badge, Push, PushHandler } from "./types";

export type * from "./types";

/** Loaded only where the build holds it, and at once: a push may have started this very run. */
const kit: typeof Messaging | undefined = hasKit("firebase")
  ? require("@react-native-firebase/messaging")
  : undefined;

const reporting =
  (handler: PushHandler): PushHandler =>
  (message) =>
    handler(message).catch((error: unknown) => console.error("A push led nowhere:", error));

export const push: Push = {
  async requestPermission() {
    // Firebase's own request answers "authorized" on Android without asking.
    if (kit) await requestPermissionsAsync();
  },

  handleInBackground(handler) {
    kit?.setBackgroundMessageHandler(kit.getMessaging(), reporting(handler));
  },
  subscribeToTaps(handler) {
    if (!kit) return () => {};
    return kit.onNotificationOpenedApp(kit.getMessaging(), reporting(handler));
  },
  async takeLaunchMessage() {
    return (await kit?.getInitialNotification(kit.getMessaging())) ?? undefined;
  },

  async subscribeToTopic(topic) {
    await kit?.subscribeToTopic(kit.getMessaging(), topic);
  },
  async unsubscribeFromTopic(topic) {
    await kit?.unsubscribeFromTopic(kit.getMessaging(), topic);
  },
  async deleteRegistration() {
    await kit?.deleteToken(kit.getMessaging());
  },
};

const set = async (count: number) => {
  await setBadgeCountAsync(Math.max(0, count));
};

export const badge: Badge = {
  set,
  raise: async () => set((await getBadgeCountAsync()) + 1),
  lower: async () => set((await getBadgeCountAsync()) - 1),
};

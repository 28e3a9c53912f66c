import { badge } from "../platform/push";

/** Zero changes nothing: that's `resetBadgeCount`. */
export async function setBadgeCount(count: number) {
  if (count !== 0) await badge.set(count);
}

/** What is left of the unread notifications once `count` of them are read. */
export const decrementBadgeCount = (total: number, count = 0) =>
  badge.set(Math.max(0, total - count));

export const resetBadgeCount = () => badge.set(0);

/** A figure that isn't there isn't taken away: the notifications on the phone may go with it. */
export async function showUnread(total: number) {
  if (total > 0) await setBadgeCount(total);
  else if ((await badge.get()) > 0) await resetBadgeCount();
}

import { tray } from "./native/badge";

const marginCalls = ["23:10", "01:45", "04:20"];

// The app's process had ended between the calls, and with it Android's count of them.
test.each([
  ["a launcher with figures", true, 1],
  ["a launcher without", false, 0],
])("of three margin calls in the night, all can be read: %s", async (_, showsFigures, figure) => {
  const { badge } = await import("../../src/platform/push");
  const { showUnread } = await import("../../src/notifications/badge");
  Object.assign(tray, { showsFigures, figure, notifications: marginCalls });
  await badge.lower(); // the first is tapped
  await showUnread(2);
  await badge.lower();
  await badge.lower();
  await badge.lower();
  expect(tray.notifications).toEqual(marginCalls);
});

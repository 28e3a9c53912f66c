import { abortedError, networkError } from "../core/api/apiError";
import { accountChanged, sessionEnded } from "../core/state/lifecycle";
import { ApiRequest } from "../core/api/request";
import { ENotificationType } from "../model/notification";
import { decrementBadgeCount, resetBadgeCount, setBadgeCount } from "./badge";
import { notificationsService } from "./notifications";

const bell = () =>
  notificationsService.context.summaries.reduce((sum, { unread }) => sum + unread, 0);

/** Entries that name their kind, and how many of each are unread; -1 stands for a lost network. */
let unread: Record<string, number> = {};
/** Milliseconds until the next list comes */
let delay = 0;

beforeEach(() => {
  unread = { ORDER: 3, SYSTEM: 2, INFORMATION: 0, PROMOTION: 4 };
  delay = 0;
  jest.spyOn(ApiRequest, "get").mockImplementation(async (path, { params, signal } = {}) => {
    const kind = String(params?.["notificationType"]);
    if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay));
    if (signal?.aborted) throw abortedError();
    if (unread["ORDER"] === -1) throw networkError();
    const result = path.endsWith("summary")
      ? Object.entries(unread).map(([notificationType, count]) => ({
          notificationType,
          unread: count,
        }))
      : [{ message: kind }];
    return JSON.parse(JSON.stringify({ code: "200", result }));
  });
});

afterEach(() => sessionEnded.announce());

test("a late list of another kind neither shows nor counts as read", async () => {
  await notificationsService.fetchNotificationSummary();
  delay = 50;
  const late = notificationsService.fetchNotifications(true);
  notificationsService.setNotificationType("SYSTEM");
  await late;
  expect(notificationsService.context).toMatchObject({
    messages: [],
    loadingMessages: false,
    unreadOrderNotifications: 3,
  });
});

test("after a change of kind the old one's entries are gone, also when nothing comes", async () => {
  await notificationsService.fetchNotifications();
  expect(notificationsService.context.messages).toEqual([{ message: "ORDER" }]);
  notificationsService.setNotificationType("SYSTEM");
  unread = { ORDER: -1 };
  await notificationsService.fetchNotifications(true);
  expect(notificationsService.context).toMatchObject({ messages: [], loadingMessages: false });
});

test("what was read is off the bell at once, and unknown kinds stay on it", async () => {
  await notificationsService.fetchNotificationSummary();
  expect(bell()).toBe(9);
  await notificationsService.fetchNotifications();
  expect(bell()).toBe(6);
  expect(notificationsService.context).toMatchObject({
    unreadOrderNotifications: 0,
    unreadSystemNotifications: 2,
  });
  unread = {};
  await notificationsService.fetchNotificationSummary();
  expect(notificationsService.context.unreadSystemNotifications).toBe(0);
});

test.each([
  ["user", sessionEnded],
  ["account", accountChanged],
])("the next %s sees nothing of the last one, but for a tapped push", async (_, change) => {
  await notificationsService.fetchNotificationSummary();
  await notificationsService.fetchNotifications();
  const push = { settingType: 13, eventDate: 0 } as const;
  notificationsService.setPushNotificationData(push);
  delay = 50;
  const late = notificationsService.fetchNotifications();
  unread = { ORDER: -1 };
  change.announce();
  await late;
  await notificationsService.fetchNotificationSummary();
  expect(notificationsService.context).toMatchObject({
    messages: [],
    summaries: [],
    selectedNotificationType: ENotificationType.ORDER,
    unreadSystemNotifications: 0,
    pushedNotification: push,
  });
});

test("the icon's figure is never below zero, and goes only when it's told to", async () => {
  document.title = "App";
  await setBadgeCount(5);
  await setBadgeCount(0);
  expect(document.title).toBe("(5) App");
  await decrementBadgeCount(5, 3);
  expect(document.title).toBe("(2) App");
  await decrementBadgeCount(1, 3);
  expect(document.title).toBe("App");
  await setBadgeCount(1);
  await resetBadgeCount();
  expect(document.title).toBe("App");
});

import { waitFor } from "@testing-library/react";

import { control } from "../../../scripts/jest/broker";
import { navigationRef } from "../../core/navigation";
import { EStorageKey, getStoredValue, getToken } from "../../core/storage";
import { infoNavigationService } from "../../info/infoTab";
import type { EMainProductCodeType } from "../../model/company";
import type { ENotificationSettingsType } from "../../model/notification";
import { notificationsService } from "../../notifications/notifications";
import { deviceFacts } from "../../platform/deviceFacts";
import { badge } from "../../platform/push";
import { socketService } from "../../realtime/socket";
import { authService } from "../../session/auth";
import { endSession, startSession } from "../../session/testSession";
import { alertService } from "../../ui/alert";
import { receivePush } from "./received";
import { redirectFromNotification } from "./redirect";
import { openPush } from "./tapped";

const CHECK = "/api/auth/v1/session";

const selectedNumber = () => authService.context.selectedTradingAccount?.accountNumber;

beforeEach(async () => {
  await badge.set(2);
  await startSession();
});
afterEach(endSession);

describe("a push while nobody looks", () => {
  const other = { activeAndroidDevice: "other", activeIosDevice: "" };

  test.each([
    ["this device among others", async () => `other,${await deviceFacts.uniqueId()}`, true],
    ["a device whose id only begins alike", async () => `${await deviceFacts.uniqueId()}0`, false],
  ])("that names %s counts on the icon: %s", async (_, devices, counts) => {
    await receivePush({ data: { activeAndroidDevice: await devices() } });
    expect(document.title.startsWith("(3)")).toBe(counts);
  });

  test("from the broker to everyone counts on the icon", async () => {
    await receivePush({ data: {} });
    expect(document.title).toMatch(/^\(3\)/);
  });

  test("leaves a trader who is still signed in alone", async () => {
    const seen = jest.fn();
    authService.subscribe(seen);
    await receivePush({ data: other });
    authService.unsubscribe(seen);
    expect(seen).not.toHaveBeenCalled();
    expect(authService.context.authenticated).toBe(true);
  });

  test("ends a session that is over elsewhere, without a screen or a connection", async () => {
    await waitFor(() => expect(getStoredValue(EStorageKey.FCM_TOPICS)).toContain("demo-user-1"));
    await socketService.disconnect();
    authService.context.authenticated = false; // woken for the push: only the token is there
    await control("fail", { path: CHECK, status: 401, code: "401" });
    await receivePush({ data: other });
    expect([getToken(), getStoredValue(EStorageKey.FCM_TOPICS)]).toEqual(["", ""]);
    expect([socketService.isOpen(), authService.context.splashLoading]).toEqual([false, false]);
  });
});

describe("a tapped push", () => {
  const shown = jest.fn();
  beforeEach(() => {
    shown.mockReset();
    alertService.setAlertHandler({ alert: shown });
  });

  const marginCall = (metatraderId: string, serverId = "1") => ({
    data: { settingType: "NT_FCM_MARGIN_CALL", metatraderId, serverId },
  });

  test("waits for its account, so that no screen opens on another's figures", async () => {
    const opened: unknown[] = [];
    const watch = ({ pushedNotification }: typeof notificationsService.context) => {
      if (pushedNotification) opened.push(selectedNumber());
    };
    notificationsService.subscribe(watch);
    await openPush(marginCall("500102"));
    await Promise.resolve();
    notificationsService.unsubscribe(watch);
    expect(opened).toEqual([500102]);
    expect(document.title).toMatch(/^\(1\)/);
  });

  test.each([
    ["the selected account", "500101", "1"],
    ["another user's account", "500201", "1"],
    ["no server", "500102", "0"],
  ])("about %s switches nothing", async (_, metatraderId, serverId) => {
    await openPush(marginCall(metatraderId, serverId));
    expect(selectedNumber()).toBe(500101);
    expect(shown).not.toHaveBeenCalled();
    expect(notificationsService.context.notificationSettingsType).toBe(6);
  });
});

test.each<[ENotificationSettingsType, EMainProductCodeType, object]>([
  [3, "METATRADER5", { name: "MAIN_NOTIFICATIONS_ORDER" }],
  [6, "METATRADER5", { name: "TRANSACTION", params: { defaultTab: "OPEN_POSITION" } }],
  [7, "METATRADER5", { name: "TRANSACTION", params: { defaultTab: "POSITION_HISTORY" } }],
  [7, "CENTROID", { name: "TRANSACTION", params: { defaultTab: "POSITION_HISTORY" } }],
  [7, "METATRADER4", { name: "TRANSACTION", params: { defaultTab: "ORDER_HISTORY" } }],
  [11, "METATRADER5", { name: "MAIN_INDEX", params: { screen: "BOTTOM_TAB_INFO" } }],
  [15, "METATRADER5", { name: "MAIN_SIGNAL" }],
  [13, "METATRADER5", { name: "MAIN_NOTIFICATIONS" }],
  [19, "METATRADER5", { name: "MAIN_NOTIFICATIONS" }],
])("setting type %d on %s opens %j, once", (notificationSettingsType, mainProductCode, route) => {
  jest.spyOn(navigationRef, "isReady").mockReturnValue(true);
  const dispatch = jest.spyOn(navigationRef, "dispatch").mockImplementation();
  notificationsService.setNotificationSettingType(notificationSettingsType);
  redirectFromNotification({ notificationSettingsType, mainProductCode });
  expect(dispatch.mock.calls).toMatchObject([[{ type: "NAVIGATE", payload: route }]]);
  expect(notificationsService.context.notificationSettingsType).toBeUndefined();
  if (notificationSettingsType === 11) {
    expect(infoNavigationService.context.activeTab).toBe("CALENDAR");
  }
});

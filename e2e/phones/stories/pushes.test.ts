import { tray } from "../native/badge";
import { allowNotifications, installSdks, tapPush } from "../sdks";
import { story } from "../story";

installSdks("granted");

const marginCall = (messageId: string, metatraderId: string, serverId: string) => ({
  messageId,
  data: { settingType: "NT_FCM_MARGIN_CALL", metatraderId, serverId },
});

/** What a run is given that follows a restart: only what is stored has outlived it. */
async function pushAfterRestart() {
  const stored = await import("../../../src/platform/keyValueStore");
  let given: unknown;
  await jest.isolateModulesAsync(async () => {
    jest.doMock("../../../src/platform/keyValueStore", () => stored);
    const { push } = await import("../../../src/platform/push");
    given = await push.takeLaunchMessage();
  });
  return given;
}

story(
  "a tapped push switches the account once, also when the screen is made anew",
  async (phone) => {
    const { broker, read, see, tap } = phone;
    const switches = async () => {
      const { result } = await broker.ask("GET", "/control/requests?path=/api/user/v1/account");
      return result
        .filter(({ method }: { method: string }) => method === "PATCH")
        .map(({ body }: { body: { metatraderId: number } }) => body.metatraderId);
    };
    tray.notifications = ["early", "first", "second"];
    await phone.open();
    await see("login-submit");
    await allowNotifications();
    const early = marginCall("early", "500101", "1");
    await tapPush(early);
    expect(await pushAfterRestart()).toEqual(early);
    await phone.logIn();
    await see("Open Positions (2)");

    await tapPush(marginCall("first", "500102", "1"));
    await see("Account switched");
    await tap("OK");
    await tap("navigation-back-button");
    await read("available-balance-amount", "€2,500.00");
    await tap("account-selector");
    await tap("Switch Account");
    await tap(/^800101/);
    await see("Account switched");
    await tap("OK");

    await phone.makeScreenAnew();
    await read("available-balance-amount", "$10,000.00");
    await tapPush(marginCall("second", "500901", "2"));
    await see("Account switched");
    expect(await switches()).toEqual([500102, 500101, 500901]);
    await tap("OK");
    await see(/^Open Positions/);
    expect(await pushAfterRestart()).toBeUndefined();
    expect(tray.notifications).toEqual(["early", "first", "second"]);
  },
);

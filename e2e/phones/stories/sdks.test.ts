import Constants from "expo-constants";
import { DeviceEventEmitter, NativeModules } from "react-native";

import { story, until } from "../story";

/** All calls that have reached the SDKs' native sides, each as "Module.method" and its arguments. */
const calls: [string, ...unknown[]][] = [];

const callsOf = (method: string) =>
  calls.filter(([name]) => name === method).map(([, ...values]) => values);

const nativeSide = (module: string, own: object = {}) =>
  new Proxy(own, {
    get: (known, method) =>
      method in known || typeof method === "symbol"
        ? Reflect.get(known, method)
        : async (...values: unknown[]) => void calls.push([`${module}.${method}`, ...values]),
  });

// All of the SDKs' JavaScript is the real one.
const modules = {
  mixpanel: ["MixpanelReactNative"],
  datadog: ["DdSdk", "DdRum", "DdLogs", "DdTrace"],
  appsflyer: ["RNAppsFlyer", "PCAppsFlyer"],
  adjust: ["Adjust", "AdjustEventEmitter"],
  facebook: ["FBSettings", "FBAccessToken"],
};
for (const module of Object.values(modules).flat()) NativeModules[module] = nativeSide(module);
NativeModules["FBAppEventsLogger"] = nativeSide("FBAppEventsLogger", {
  getConstants: () => ({
    AppEvents: { CompletedRegistration: "registration" },
    AppEventParams: { RegistrationMethod: "method", ContentID: "id" },
  }),
});
const granted = async () => ({ status: "granted" });
expo.modules["ExpoTrackingTransparency"] = { getPermissionsAsync: granted };

// React Native has it, and its preset for Jest doesn't. Datadog starts from it.
Object.assign(globalThis, { requestIdleCallback: (run: () => void) => setTimeout(run) });

const extra = Constants.expoConfig?.extra ?? {};
extra["kits"] = [...Object.keys(modules), "trackingConsent"];
Object.assign(extra["settings"], {
  ENVIRONMENT: "prod",
  MIXPANEL_TOKEN: "mixpanel",
  DATADOG_CLIENT_TOKEN: "datadog",
  DATADOG_APPLICATION_ID: "application",
  APPSFLYER_KEY: "appsflyer",
  APPSFLYER_APP_ID: "1",
  ADJUST_APP_TOKEN_ANDROID: "adjust",
  ADJUST_APP_TOKEN_IOS: "adjust",
  ADJUST_REGISTRATION_TOKEN_ANDROID: "signed",
  ADJUST_REGISTRATION_TOKEN_IOS: "signed",
  TENANT_FB_APP_ID: "facebook",
});

const reached = (method: string, ...values: unknown[]) =>
  until(() =>
    expect(callsOf(method).map((given) => given.slice(0, values.length))).toContainEqual(values),
  );

story(
  "the app of a broker with every SDK starts them all, and each hears its part",
  async (phone) => {
    const { objectContaining: having, anything } = expect;
    await phone.broker.control("company", { tenantId: "dovarin" });
    await phone.signIn();
    await phone.tap("side-bar-option-markets");

    await reached("MixpanelReactNative.initialize", "mixpanel", true);
    await reached("MixpanelReactNative.identify", "mixpanel", "500101");
    await reached("MixpanelReactNative.set", "mixpanel", having({ "Account Currency": "USD" }));
    await reached("MixpanelReactNative.registerSuperProperties", "mixpanel", { Page: "Markets" });
    await reached(
      "MixpanelReactNative.track",
      "mixpanel",
      "Page Clicked",
      having({ Page: "Markets" }),
    );

    await reached("DdSdk.initialize", having({ clientToken: "datadog", env: "prod", site: "US5" }));
    await reached("DdSdk.setUserInfo", having({ id: "500101" }));
    await reached("DdRum.startView", anything(), expect.stringContaining("MARKET"));
    // It is asked for with a query, as is the reset of a password with the e-mail address.
    await reached(
      "DdRum.startResource",
      anything(),
      "GET",
      `${phone.broker.url}/api/config/v1/asset`,
    );
    expect(callsOf("DdRum.startResource").join()).not.toContain("?");

    await reached("RNAppsFlyer.initSdkWithPromise", having({ devKey: "appsflyer" }));
    await reached("RNAppsFlyer.logEventWithPromise", "session_start");
    await reached("Adjust.initSdk", having({ appToken: "adjust", environment: "production" }));
    await reached("FBSettings.setAppID", "facebook");

    const { appsFlyerTracker } = await import("../../../src/analytics/installAttribution");
    const { adjustTracker } = await import("../../../src/analytics/adAttribution");
    const { trackFBEvents } = await import("../../../src/analytics/socialEvents");
    appsFlyerTracker.init();
    expect(DeviceEventEmitter.listenerCount("onDeepLinking")).toBe(1);
    for (const link of [
      { deepLinkStatus: "FOUND", data: { campaign: "winter" } },
      { deepLinkStatus: "NOT_FOUND" },
    ]) {
      DeviceEventEmitter.emit("onDeepLinking", JSON.stringify(link));
    }
    expect(appsFlyerTracker.getStoredDeepLinkData()?.campaign).toBe("winter");

    adjustTracker.trackUserRegistration();
    trackFBEvents("new@example.com");
    await reached("Adjust.trackEvent", having({ eventToken: "signed" }));
    await reached("FBAppEventsLogger.logEvent", "registration", 0, {
      method: "sign_up_form",
      id: "new@example.com",
    });
  },
);

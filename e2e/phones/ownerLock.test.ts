import type * as ReactNative from "react-native";

import type * as OwnerLock from "../../src/platform/biometrics/ownerLock";

test.each([
  [29, "BiometryAny"],
  [30, "BiometryAnyOrDevicePasscode"],
])("Android's API level %d gets a biometric lock that it supports", (level, accessControl) => {
  jest.isolateModules(() => {
    const { Platform } = jest.requireActual<typeof ReactNative>("react-native");
    Object.defineProperties(Platform, { OS: { value: "android" }, Version: { value: level } });
    const { ownerLock } = jest.requireActual<typeof OwnerLock>(
      "../../src/platform/biometrics/ownerLock",
    );
    expect(ownerLock.accessControl).toBe(accessControl);
  });
});

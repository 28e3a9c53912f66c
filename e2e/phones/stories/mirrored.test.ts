import { NativeModules } from "react-native";

import { story, until } from "../story";

/** A phone set to Arabic: it lays an app out from right to left until the app has said otherwise. */
const direction = { allowed: true, forced: false };
const isMirrored = () => direction.forced || direction.allowed;
NativeModules["I18nManager"] = {
  getConstants: () => ({ isRTL: isMirrored(), doLeftAndRightSwapInRTL: true }),
  allowRTL: (isAllowed: boolean) => void (direction.allowed = isAllowed),
  forceRTL: (isForced: boolean) => void (direction.forced = isForced),
  swapLeftAndRightInRTL() {},
};

/** How the app would have been laid out after each of its restarts. */
const restarts: string[] = [];
Object.assign(expo, {
  reloadAppAsync: async () => void restarts.push(isMirrored() ? "mirrored" : "straight"),
});

story("an app that speaks English isn't mirrored on a phone set to Arabic", async (phone) => {
  await phone.open();
  await until(() => expect(restarts).toEqual(["straight"]));

  // The run that follows has another direction only where the phone does as it's told.
  const { changeLanguage, settleLayoutDirection } =
    await import("../../../src/core/language/language");
  settleLayoutDirection();
  await phone.logIn();
  await changeLanguage({ language: "en_GB" });
  expect(restarts).toHaveLength(1);
  await changeLanguage({ language: "ar_AE" });
  expect(restarts).toEqual(["straight", "mirrored"]);
});

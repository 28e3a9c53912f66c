const locks: unknown[] = [];
expo.modules["ExpoScreenOrientation"] = {
  lockAsync: async (lock: unknown) => void locks.push(lock),
};

test.each([
  [
    "portrait is locked twice, because iOS may refuse the first time",
    false,
    ["PORTRAIT_UP", "PORTRAIT_UP"],
  ],
  [
    "a chart that was opened in full screen again stays in landscape",
    true,
    ["PORTRAIT_UP", "LANDSCAPE"],
  ],
])("%s", async (_, isOpenedAgain, expected) => {
  const { OrientationLock } = await import("expo-screen-orientation");
  const { orientation } = await import("../../src/platform/orientation");
  jest.useFakeTimers();
  locks.length = 0;
  orientation.lockToPortrait();
  if (isOpenedAgain) orientation.lockToLandscape();
  await jest.runAllTimersAsync();
  expect(locks.map((lock) => OrientationLock[Number(lock)])).toEqual(expected);
  jest.useRealTimers();
});

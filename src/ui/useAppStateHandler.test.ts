import { act, renderHook } from "@testing-library/react";

import { useAppStateHandler } from "./useAppStateHandler";

const show = (visibilityState: DocumentVisibilityState) =>
  act(() => {
    Object.defineProperty(document, "visibilityState", {
      configurable: true,
      value: visibilityState,
    });
    document.dispatchEvent(new Event("visibilitychange"));
  });

test("a screen refreshes once for each return to the app, and no more after it closed", () => {
  const refresh = jest.fn();
  show("hidden");
  const { unmount } = renderHook(() => useAppStateHandler({ callBack: refresh }));
  show("visible");
  expect(refresh).not.toHaveBeenCalled();
  show("hidden");
  show("visible");
  show("visible");
  expect(refresh).toHaveBeenCalledTimes(1);
  unmount();
  show("hidden");
  show("visible");
  expect(refresh).toHaveBeenCalledTimes(1);
});

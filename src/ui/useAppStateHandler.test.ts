import { act, renderHook } from "@testing-library/react";
import { AppState } from "react-native";

import { useAppStateHandler } from "./useAppStateHandler";

const show = (visibilityState: DocumentVisibilityState) =>
  act(() => {
    Object.defineProperty(document, "visibilityState", {
      configurable: true,
      value: visibilityState,
    });
    document.dispatchEvent(new Event("visibilitychange"));
  });

test("a mounted screen refreshes once each time the user leaves the app and returns", () => {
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

test("a screen also refreshes when the user returns from a phone call or the app switcher", () => {
  const listen = jest.spyOn(AppState, "addEventListener");
  const refresh = jest.fn();
  renderHook(() => useAppStateHandler({ callBack: refresh }));
  for (const status of ["inactive", "active"] as const) listen.mock.lastCall?.[1](status);
  expect(refresh).toHaveBeenCalledTimes(1);
});

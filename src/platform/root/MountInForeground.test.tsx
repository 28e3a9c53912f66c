import { act, render, screen } from "@testing-library/react";

import { MountInForeground } from "./MountInForeground";

const show = (visibility: DocumentVisibilityState) => {
  jest.spyOn(document, "visibilityState", "get").mockReturnValue(visibility);
  document.dispatchEvent(new Event("visibilitychange"));
};

test("an app that a push has started draws its screens once it's looked at, and keeps them", () => {
  act(() => show("hidden"));
  render(<MountInForeground Root={() => "Home"} />);
  expect(screen.queryByText("Home")).toBeNull();
  act(() => show("visible"));
  screen.getByText("Home");
  act(() => show("hidden"));
  screen.getByText("Home");
});

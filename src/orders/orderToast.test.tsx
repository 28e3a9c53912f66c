import { act, render, screen } from "@testing-library/react";
import { useEffect } from "react";

import {
  AlertManager,
  PORTAL_GATE_ALERT,
  PortalGate,
  PortalProvider,
  setPortalContext,
  useInitMobileAlert,
  usePortalContext,
} from "../ui/alert";
import { openGateWindow } from "../ui/alert/gateWindow";
import { afterOrderError, keepGateForBulk, makeWayForToast, showOrderToast } from "./orderToast";

function Root() {
  useInitMobileAlert();
  const context = usePortalContext();
  useEffect(() => setPortalContext(context), [context]);
  return null;
}

beforeEach(() => {
  jest.useFakeTimers();
  render(
    <PortalProvider>
      <PortalGate gateName={PORTAL_GATE_ALERT} />
      <Root />
    </PortalProvider>,
  );
});
afterEach(() => jest.useRealTimers());

const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const shown = () => screen.queryByTestId("notification-box-description")?.textContent;

test.each([
  ["error", 6200, "Not enough money"],
  ["success", 0, "Account switched"],
] as const)("an order's %s keeps its place for %i ms", (type, end, atFirst) => {
  act(() => showOrderToast({ type, message: "Not enough money" }));
  act(() => afterOrderError(() => AlertManager().alert({ message: "Account switched" })));
  wait(1);
  expect(shown()).toBe(atFirst);
  wait(end);
  expect(shown()).toBe("Account switched");
});

test("a late answer to an order leaves a bulk question where it is", () => {
  act(() => {
    openGateWindow(() => <p>Close all?</p>);
    keepGateForBulk();
  });
  act(makeWayForToast);
  act(() => showOrderToast({ type: "success", message: "Market Order Submitted" }));
  expect(screen.queryByText("Close all?")).not.toBeNull();
});

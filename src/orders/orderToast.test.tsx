import { act, screen } from "@testing-library/react";

import { AlertManager } from "../ui/alert";
import { openGateWindow } from "../ui/alert/gateWindow";
import { renderAlertGate, shownToast, wait } from "../ui/alert/testGate";
import { afterOrderError, keepGateForBulk, makeWayForToast, showOrderToast } from "./orderToast";

beforeEach(renderAlertGate);
afterEach(() => jest.useRealTimers());

test.each([
  ["error", 6200, "Not enough money"],
  ["success", 0, "Account switched"],
] as const)("an order's %s keeps its place for %i ms", (type, end, atFirst) => {
  act(() => showOrderToast({ type, message: "Not enough money" }));
  act(() => afterOrderError(() => AlertManager().alert({ message: "Account switched" })));
  wait(1);
  expect(shownToast()).toBe(atFirst);
  wait(end);
  expect(shownToast()).toBe("Account switched");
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

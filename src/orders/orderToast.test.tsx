import { act, screen } from "@testing-library/react";

import { AlertManager } from "../ui/alert";
import { openGateWindow } from "../ui/alert/gateWindow";
import { renderAlertGate, shownToast, wait } from "../ui/alert/testGate";
import { showOrderToast } from "./orderToast";

beforeEach(renderAlertGate);
afterEach(() => jest.useRealTimers());

test.each(["error", "success"] as const)(
  "an order's %s keeps its place until it has been read",
  (type) => {
    act(() => showOrderToast({ type, message: "Of an order" }, 500));
    act(() => AlertManager().alert({ message: "Account switched" }));
    wait(499);
    expect(shownToast()).toBeUndefined();
    wait(1);
    expect(shownToast()).toBe("Of an order");
    wait(6200);
    expect(shownToast()).toBe("Account switched");
  },
);

test("a late answer to an order leaves a bulk question where it is", () => {
  act(() => openGateWindow(() => <p>Close all?</p>, "bulkQuestion"));
  act(() => showOrderToast({ type: "success", message: "Market Order Submitted" }, 100));
  wait(1000);
  expect(screen.queryByText("Close all?")).not.toBeNull();
});

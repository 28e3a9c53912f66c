/**
 * @jest-environment-options {"broker": {"backend": "CENTROID"}}
 */
import { renderHook, waitFor } from "@testing-library/react";

import { holdAnswer } from "../../scripts/jest/answers";
import { control } from "../../scripts/jest/broker";
import { openTicket, submitAndConfirm, watchToasts } from "../order-entry/testTicket";
import { useMetaTraderTopic } from "../realtime/hooks";
import { endSession, startSession } from "../session/testSession";
import { notificationsService } from "./notifications";

const HISTORY = "/api/order/v3/histories";
const PATIENCE = { timeout: 10_000 };

async function buy(volume: string) {
  await openTicket("EURUSD", "MARKET", volume);
  await submitAndConfirm();
}

let toasts: ReturnType<typeof watchToasts>["toasts"];
const told = () => toasts.map(({ type, message }) => `${type}: ${message}`);

beforeEach(async () => {
  await startSession();
  await notificationsService.fetchNotificationSummary();
  ({ toasts } = watchToasts());
});
afterEach(endSession);

// Without its topic no message reaches the app, as while the connection is away.
test.each([
  ["20", 0, "error: Order has been rejected"],
  ["0.01", 0, "success: Order has been filled"],
  ["20", 1, "success: Order has been submitted"],
])("of %s lots, with %i failing reads, a trader hears without a message: %s", async (...row) => {
  const [volume, failures, toast] = row;
  if (failures) await control("fail", { path: HISTORY, status: 500, code: "500" });
  await buy(volume);
  await waitFor(() => expect(told()).toEqual([toast]), PATIENCE);
});

test("a message that comes while the order is looked up is the only one to tell of it", async () => {
  const late = holdAnswer(HISTORY);
  await buy("20");
  await late.answered;
  renderHook(() => useMetaTraderTopic());
  await buy("0.01");
  await waitFor(() => expect(told()).toEqual(["success: Order has been filled"]), PATIENCE);
  await late.release();
  expect(told()).toHaveLength(1);
});

test("another user who has signed in since hears nothing of it", async () => {
  const late = holdAnswer(HISTORY);
  await buy("20");
  await late.answered;
  await endSession();
  await startSession("second@example.com");
  await late.release();
  expect(told()).toEqual([]);
});

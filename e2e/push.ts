import assert from "node:assert/strict";
import { type Phone, until } from "./phone.ts";

/** Sends a push to the trader's account once the phone listens for it, and gives its id. */
export async function sendPush({ page, broker }: Phone, data: object, account = 500101) {
  // The phone subscribes to the account's pushes after the sign-in, while Home already shows.
  await until(() =>
    page.evaluate(
      (topic) => Object.values(localStorage).some((value) => String(value).includes(topic)),
      `demo-account-${account}`,
    ),
  );
  const topic = `demo-account-${account}`;
  const push: unknown = await broker.control("push", { topic, push: { data } });
  assert(typeof push === "object" && push !== null && "messageId" in push);
  return String(push.messageId);
}

/** The app runs, and the trader taps the push in the phone's list. */
export const tapPush = ({ page }: Phone, id: string) =>
  page.evaluate((hash) => {
    window.location.hash = hash;
  }, `push=${id}`);

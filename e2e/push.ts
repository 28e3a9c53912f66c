import assert from "node:assert/strict";

import { type Phone, until } from "./phone.ts";

/** Sends a push to the trader's account, again until the phone listens for it, and gives its id. */
export async function sendPush({ page, broker }: Phone, data: object, account = 500101) {
  const topic = `demo-account-${account}`;
  let id = "";
  // The phone subscribes to the account's pushes after the sign-in, while Home already shows.
  await until(async () => {
    const push: unknown = await broker.control("push", { topic, push: { data } });
    assert(typeof push === "object" && push !== null && "messageId" in push);
    id = String(push.messageId);
    const stored = await page.evaluate(() => localStorage.getItem("marketloom.push_registration"));
    const registration = String(JSON.parse(stored ?? '""'));
    return (await fetch(`${broker.url}/push/messages/${id}?registration=${registration}`)).ok;
  });
  return id;
}

/** The app runs, and the trader taps the push in the phone's list. */
export const tapPush = ({ page }: Phone, id: string) =>
  page.evaluate((hash) => {
    window.location.hash = hash;
  }, `push=${id}`);

import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import type { BrowserContext } from "playwright-core";

import { webAppFolder } from "../scripts/webApp.ts";
import { atMost, ms, report, reportRatio } from "./report.ts";
import { element, PRICE_ROW, type Sight, untilSeen, words } from "./sights.ts";
import { openSlowPage } from "./slowPhone.ts";
import { folderOf, type Stage } from "./stage.ts";
import { median, percentile, race, ratio } from "./statistics.ts";

const ROUNDS = 11;
/** For scripts that were under way when the screen came: the browser lists only those that have arrived. */
const ARRIVAL_MS = 1000;

/**
 * The bench's own broker answers at once. So far away, the page's own work is done while it waits, and
 * what another step adds is the broker's alone.
 */
const FAR_MS = 300;
const STEP_MS = 100;
const FAR_ROUNDS = 21;
const MOST_WAITS = 4;

const STARTS = ["form", "price", "blank"] as const;
type Start = (typeof STARTS)[number];

const ends: Record<Start, Sight> = {
  form: element("login-submit", /SIGN IN/),
  price: PRICE_ROW,
  blank: words(/^Open up/),
};

/** Runs in the page: each request and each message of the broker takes so much longer. */
function moveBrokerAway(milliseconds: number) {
  const { fetch } = globalThis;
  globalThis.fetch = async (...request) => {
    await new Promise((resolve) => setTimeout(resolve, milliseconds));
    return fetch(...request);
  };
  const { send } = XMLHttpRequest.prototype;
  XMLHttpRequest.prototype.send = function (body) {
    setTimeout(() => send.call(this, body), milliseconds);
  };
  const receiver = Object.getOwnPropertyDescriptor(WebSocket.prototype, "onmessage");
  Object.defineProperty(WebSocket.prototype, "onmessage", {
    set(receive: (message: MessageEvent) => void) {
      receiver?.set?.call(this, (message: MessageEvent) =>
        setTimeout(() => receive.call(this, message), milliseconds),
      );
    },
  });
}

/** Milliseconds to the first price on an unslowed processor. */
async function openFarAway(phone: BrowserContext, distance: number) {
  const { page, slowDown } = await openSlowPage(phone);
  await slowDown(1);
  await page.addInitScript(moveBrokerAway, distance);
  await page.goto("/", { waitUntil: "commit" });
  const took = await untilSeen(page, [ends.price]);
  await page.close();
  return took;
}

/** From the browser's store, as at any time but the first. Gives the scripts asked for by then, too. */
async function open(phone: BrowserContext, end: Sight) {
  const { page } = await openSlowPage(phone);
  await page.goto("/", { waitUntil: "commit" });
  const took = await untilSeen(page, [end]);
  await page.waitForTimeout(ARRIVAL_MS);
  const scripts = await page.evaluate(
    (shown) =>
      performance
        .getEntriesByType("resource")
        .filter(({ startTime }) => startTime <= shown)
        .map(({ name }) => new URL(name).pathname)
        .filter((path) => path.endsWith(".js")),
    took,
  );
  await page.close();
  return { took, scripts };
}

const phonesOf = async (stage: Stage): Promise<Record<Start, BrowserContext>> => ({
  form: (await stage.app()).phone,
  price: (await stage.signedInApp()).phone,
  blank: await stage.benchPage("blank"),
});

export async function benchOpening(stage: Stage) {
  const phones = await phonesOf(stage);
  const took = await race(
    STARTS,
    ROUNDS,
    async (start) => (await open(phones[start], ends[start])).took,
  );
  const tookFar = await race(["far", "farther"], FAR_ROUNDS, (distance) =>
    openFarAway(phones.price, distance === "far" ? FAR_MS : FAR_MS + STEP_MS),
  );
  // What else the machine does only ever adds to it: the quicker rounds say more.
  const far = percentile(tookFar("far"), 0.25);
  const farther = percentile(tookFar("farther"), 0.25);
  const waits = Math.round((farther - far) / STEP_MS);
  console.log("\nPage opened");
  report("to a blank Expo app's text", ms(median(took("blank"))));
  report("to the sign-in form", ms(median(took("form"))));
  report("to the first price, signed in", ms(median(took("price"))));
  report(`to it with the broker ${FAR_MS} ms away`, ms(far));
  report(`with ${STEP_MS} ms more for each request and message`, ms(farther));
  report("waits for the broker, one after another", `${waits}`, atMost(waits, MOST_WAITS, "waits"));
  reportRatio("form to blank", ratio(took("form"), took("blank")), 2.5);
  reportRatio("first price to blank", ratio(took("price"), took("blank")), 4);
}

/** As servers send them. */
function kilobytesOf(webRoot: string, scripts: readonly string[]) {
  assert(scripts.length > 0, "No script was found");
  const sizes = Array.from(
    new Set(scripts),
    (path) => gzipSync(readFileSync(join(webRoot, path))).length,
  );
  return Math.round(sizes.reduce((sum, size) => sum + size) / 1000);
}

export async function benchCode(stage: Stage) {
  const phones = await phonesOf(stage);
  // What is fetched ahead may begin just before the screen is there, or just after.
  const size = await race(STARTS, 3, async (start) => {
    const { scripts } = await open(phones[start], ends[start]);
    return kilobytesOf(start === "blank" ? folderOf("blank") : webAppFolder, scripts);
  });
  const html = readFileSync(join(webAppFolder, "index.html"), "utf8");
  const tags = Array.from(html.matchAll(/<script src="([^"]+)"/g), ([, path = ""]) => path);
  const [form, price] = [median(size("form")), median(size("price"))];
  console.log("\nCode, compressed");
  report("a blank Expo app's", `${median(size("blank"))} KB`);
  report("in our page's script tags", `${kilobytesOf(webAppFolder, tags)} KB`);
  report("fetched until the sign-in form", `${form} KB`, atMost(form, 243, "KB"));
  report("fetched until the first price", `${price} KB`, atMost(price, 358, "KB"));
}

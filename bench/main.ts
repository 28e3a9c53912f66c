import { mkdirSync } from "node:fs";
import { join } from "node:path";
import type { BrowserContext } from "playwright-core";
import { startTestBroker, type TestBroker } from "../broker/testing.ts";
import { phoneOf } from "../e2e/phone.ts";
import { buildWebApp, bundle, webAppFolder } from "../scripts/webApp.ts";
import { benchOpening } from "./opening.ts";
import { benchPrices, benchRenders, benchScrolling } from "./prices.ts";
import { benchSigningIn, reportBytes } from "./signingIn.ts";
import { openPhone, openSlowPage } from "./slowPhone.ts";
import { benchTaps } from "./taps.ts";

/**
 * How quick the app is, beside the plainest that could be built, on a processor slowed four times.
 * Milliseconds differ from machine to machine and with what else it does; the ratios say more.
 * `npm run bench lists` or `npm run bench app` runs one half.
 */
const [asked] = process.argv.slice(2);

/** Builds one of the bench's own pages, which no broker ships. */
async function buildPage(name: string) {
  const folder = join(import.meta.dirname, "../.cache/bench", name);
  mkdirSync(folder, { recursive: true });
  await bundle("web", folder, join(import.meta.dirname, name));
  return folder;
}

/** A phone that finds there what lies in the folder. */
async function serve(webRoot: string) {
  const broker = await startTestBroker({ webRoot });
  return { broker, phone: await openPhone(broker.url) };
}

async function benchLists() {
  const { phone, broker } = await serve(await buildPage("rows"));
  const slow = await openSlowPage(phone);
  await slow.page.goto("/");
  await slow.page.waitForFunction("window.bench");
  await benchRenders(slow);
  await benchPrices(slow);
  await benchScrolling(slow);
  await phone.close();
  await broker.stop();
}

/** Signs a trader in, on all pages that the phone opens from then on. */
async function signIn(phone: BrowserContext, broker: TestBroker) {
  const page = await phone.newPage();
  await phoneOf(page, broker).signIn();
  const session = await page.evaluate(() => Object.fromEntries(Object.entries(sessionStorage)));
  await page.close();
  await phone.addInitScript((kept) => Object.assign(sessionStorage, kept), session);
}

async function benchApp() {
  await buildWebApp();
  const app = await serve(webAppFolder);
  const blankFolder = await buildPage("blank");
  const blank = await serve(blankFolder);
  reportBytes(webAppFolder, blankFolder);
  await benchSigningIn(app.phone, app.broker, blank.phone);
  await signIn(app.phone, app.broker);
  await benchOpening(app.phone, blank.phone);
  await benchTaps(app.phone, app.broker, blank.phone);
  for (const { phone, broker } of [app, blank]) {
    await phone.close();
    await broker.stop();
  }
}

if (asked !== "app") await benchLists();
if (asked !== "lists") await benchApp();

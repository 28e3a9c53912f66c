import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { startTestBroker } from "../broker/testing.ts";
import { openBrowser } from "../e2e/browser.ts";
import { bundle } from "../scripts/webApp.ts";
import { benchPrices, benchRenders, benchScrolling } from "./prices.ts";
import { openPhone, openSlowPage } from "./slowPhone.ts";

const project = (name: string) => join(import.meta.dirname, name);
const built = (name: string) => join(import.meta.dirname, "../.cache/bench", name);

async function build(name: string) {
  const folder = built(name);
  mkdirSync(folder, { recursive: true });
  await bundle("web", folder, project(name));
  return folder;
}

const browser = await openBrowser();
const broker = await startTestBroker({ webRoot: await build("rows") });
const phone = await openSlowPage(await openPhone(browser, broker.url));
await phone.page.goto("/");
await phone.page.waitForFunction("window.bench");
await benchRenders(phone);
await benchScrolling(phone);
await benchPrices(phone);
await browser.close();
await broker.stop();

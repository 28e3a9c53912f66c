import { fileURLToPath } from "node:url";
import { startTestBroker } from "../broker/testing.ts";
import { openBrowser } from "../e2e/browser.ts";
import { phoneOf } from "../e2e/phone.ts";
import { openSymbol } from "../e2e/ticket.ts";
import { buildWebApp, webAppFolder } from "./webApp.ts";

/** Takes the README's pictures of the real app, against a broker of its own. */
const folder = fileURLToPath(new URL("../docs/", import.meta.url));

/** Pictures and the chart load, and sheets come to rest. */
const SETTLING_MS = 4000;

await buildWebApp();
const broker = await startTestBroker({ webRoot: webAppFolder });
const browser = await openBrowser();
const page = await browser.newPage({
  viewport: { width: 390, height: 800 },
  isMobile: true,
  hasTouch: true,
  locale: "en-GB",
  colorScheme: "dark",
  baseURL: broker.url,
});
const phone = phoneOf(page, broker);

async function take(name: string) {
  await page.waitForTimeout(SETTLING_MS);
  await page.screenshot({ path: `${folder}${name}.png` });
}

await phone.signIn();
await take("home");
await openSymbol(phone, "EURUSD");
await take("chart");
await phone.tap("trade-button-order-buy");
await take("ticket");
await phone.tap("trade-button-cancel");
await phone.tap("side-bar-option-assets");
await phone.tap("asset-header-view-all");
await take("positions");

await browser.close();
await broker.stop();

import type { BrowserContext } from "playwright-core";

import { openSlowPage } from "./slowPhone.ts";

/** The least that a press can take: a page with nothing but a button that counts, and sends a request. */
export async function openBareButton(phone: BrowserContext) {
  const slow = await openSlowPage(phone);
  await slow.page.setContent(`<meta name="viewport" content="width=device-width">
    <button style="padding:40px" onclick="fetch('data:,/api/trade'); this.textContent++">0</button>`);
  return { ...slow, button: slow.page.locator("button") };
}

import type { BrowserContext } from "playwright-core";
import { atMost, report, times } from "./report.ts";
import { openSlowPage } from "./slowPhone.ts";
import { median, race, ratio } from "./statistics.ts";

const ROUNDS = 7;

/** Milliseconds from opening a new page until an element with such a text is there to be seen. */
export async function opening(phone: BrowserContext, selector: string, text: string) {
  const { page } = await openSlowPage(phone);
  await page.goto("/", { waitUntil: "commit" });
  const took = await page.evaluate(
    ([element, wanted]) =>
      new Promise<number>((resolve) => {
        const pattern = new RegExp(wanted);
        const look = () => {
          const shown = Array.from(document.querySelectorAll(element));
          if (shown.some(({ textContent }) => pattern.test(textContent)))
            resolve(performance.now());
          else requestAnimationFrame(look);
        };
        look();
      }),
    [selector, text] as const,
  );
  await page.close();
  return took;
}

/** From the browser's store, as at any time but the first. `app` is signed in. */
export async function benchOpening(app: BrowserContext, blank: BrowserContext) {
  const results = await race(["app", "blank"], ROUNDS, (name) =>
    name === "app"
      ? opening(app, '[data-testid="watchlist-list-item"]', String.raw`\d\.\d`)
      : opening(blank, "#root", "Open up"),
  );
  console.log("\nPage opened");
  report("to the first prices, signed in", `${median(results("app")).toFixed(0)} ms`);
  report("to a blank Expo app's text", `${median(results("blank")).toFixed(0)} ms`);
  const toBlank = ratio(results("app"), results("blank"));
  report("ours to blank", times(toBlank), atMost(toBlank, 2, "×"));
}

import type { BrowserContext, Page } from "playwright-core";
import type { TestBroker } from "../broker/testing.ts";
import { phoneOf } from "../e2e/phone.ts";
import { atMost, report } from "./report.ts";
import { openSlowPage } from "./slowPhone.ts";
import { median, percentile } from "./statistics.ts";

/** The browser tells of answers that took at least this long, in milliseconds. */
const SHORTEST = 16;
/** Between two taps, as a hurried trader makes them. */
const PAUSE = 400;

/** Milliseconds from each tap or key to the frame that answers it. */
async function answersDuring(page: Page, story: () => Promise<void>): Promise<number[]> {
  const answers = await page.evaluateHandle((shortest) => {
    const slowest = new Map<number, number>();
    const before = performance.interactionCount;
    const observer = new PerformanceObserver((list) => {
      for (const entry of list.getEntries()) {
        if (!(entry instanceof PerformanceEventTiming) || !entry.interactionId) continue;
        const { interactionId, duration } = entry;
        slowest.set(interactionId, Math.max(duration, slowest.get(interactionId) ?? 0));
      }
    });
    const events: PerformanceObserverInit & { durationThreshold: number } = {
      type: "event",
      durationThreshold: shortest,
    };
    observer.observe(events);
    return () => {
      const quick = performance.interactionCount - before - slowest.size;
      return [...slowest.values(), ...Array.from({ length: quick }, () => shortest)];
    };
  }, SHORTEST);
  await story();
  return answers.evaluate((all) => all());
}

/** The least that an answer can take: a button that shows another number. */
async function answersOfBareButton(blank: BrowserContext) {
  const { page, press } = await openSlowPage(blank);
  await page.goto("/");
  await page.evaluate(() => {
    const button = document.createElement("button");
    button.id = "bare";
    button.textContent = "0";
    button.style.cssText = "position:fixed;top:0;padding:40px";
    button.onclick = () => {
      button.textContent = `${Number(button.textContent) + 1}`;
    };
    document.body.append(button);
  });
  const answers = await answersDuring(page, async () => {
    for (let count = 0; count < 20; count += 1) {
      await press(page.locator("#bare"));
      await page.waitForTimeout(PAUSE / 4);
    }
  });
  await page.close();
  return answers;
}

/** `app` is signed in. */
export async function benchTaps(app: BrowserContext, broker: TestBroker, blank: BrowserContext) {
  const toButton = await answersOfBareButton(blank);
  const { page, press } = await openSlowPage(app);
  const { see } = phoneOf(page, broker);
  await page.goto("/");
  await see("watchlist-list-item").waitFor();
  const answers = await answersDuring(page, async () => {
    const tapAndLook = async (testId: string) => {
      await press(see(testId));
      await page.waitForTimeout(PAUSE);
    };
    for (let round = 0; round < 5; round += 1) {
      for (const tab of ["markets", "trade", "information", "assets", "home"]) {
        await tapAndLook(`side-bar-option-${tab}`);
      }
      for (const list of ["tab-all", "tab-my-watchlist"]) await tapAndLook(list);
      await tapAndLook("symbol-search-selector");
      await see("symbol-input-search").pressSequentially("usd", { delay: 150 });
      await page.waitForTimeout(2 * PAUSE);
      await tapAndLook("symbol-input-search-cancel");
      await tapAndLook("watchlist-list-item");
      await tapAndLook("side-bar-option-home");
    }
  });
  await page.close();

  console.log(`\n${answers.length} taps and keys over tabs, search and lists: until the answer`);
  report("a bare button", `${median(toButton)} ms`);
  const most = percentile(answers, 0.98);
  report("98th percentile", `${most} ms`, atMost(most, 100, "ms"));
  const slowest = Math.max(...answers);
  report("slowest", `${slowest} ms`, atMost(slowest, 200, "ms"));
}

import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import type { BrowserContext } from "playwright-core";
import { DEMO_PASSWORD } from "../broker/seed.ts";
import type { TestBroker } from "../broker/testing.ts";
import { phoneOf } from "../e2e/phone.ts";
import { opening } from "./opening.ts";
import { atMost, report, times } from "./report.ts";
import { openSlowPage } from "./slowPhone.ts";
import { median, race, ratio } from "./statistics.ts";

const ROUNDS = 7;

/** The code that a page fetches before its first screen, as servers send it. */
function bytesAtStart(webRoot: string) {
  const page = readFileSync(join(webRoot, "index.html"), "utf8");
  const files = Array.from(page.matchAll(/<script src="([^"]+)"/g), ([, path = ""]) => path);
  return files.reduce((sum, path) => sum + gzipSync(readFileSync(join(webRoot, path))).length, 0);
}

/** Milliseconds from the tap on "SIGN IN" to Home with its balance, without those that the broker took. */
async function signingIn(phone: BrowserContext, broker: TestBroker) {
  const { page } = await openSlowPage(phone);
  const { see, tap } = phoneOf(page, broker);
  await page.goto("/");
  await see("login-user-id").fill("trader@example.com");
  await see("login-password").fill(DEMO_PASSWORD);
  // Whoever types by hand leaves the page time to fetch what comes next.
  await page.waitForTimeout(1000);
  const times = await page.evaluateHandle(() => {
    const seen = { tapped: 0, home: 0 };
    document.addEventListener("click", () => (seen.tapped ||= performance.now()), true);
    const look = () => {
      const balance = document.querySelector('[data-testid="available-balance-amount"]');
      if (/\d/.test(balance?.textContent ?? "")) seen.home = performance.now();
      else requestAnimationFrame(look);
    };
    look();
    return seen;
  });
  await tap("login-submit");
  await see("available-balance-amount").getByText(/\d/).waitFor();
  const took = await times.evaluate(({ tapped, home }) => {
    let brokers = 0;
    for (const answer of performance.getEntriesByType("resource")) {
      if (!(answer instanceof PerformanceResourceTiming) || !answer.name.includes("/api/"))
        continue;
      if (answer.startTime < tapped || answer.startTime > home) continue;
      brokers += answer.responseStart - answer.requestStart;
    }
    return home - tapped - brokers;
  });
  await page.close();
  return took;
}

export function reportBytes(webRoot: string, blankRoot: string) {
  const [ours, blank] = [bytesAtStart(webRoot), bytesAtStart(blankRoot)];
  console.log("\nCode that a page loads at its start, compressed");
  report("ours", `${(ours / 1000).toFixed(0)} KB`);
  report("a blank Expo app's", `${(blank / 1000).toFixed(0)} KB`);
  report("ours to blank", times(ours / blank), atMost(ours / blank, 3, "×"));
}

/** Nobody is signed in. */
export async function benchSigningIn(
  app: BrowserContext,
  broker: TestBroker,
  blank: BrowserContext,
) {
  const results = await race(["app", "blank", "signing in"], ROUNDS, (name) => {
    if (name === "signing in") return signingIn(app, broker);
    return name === "app"
      ? opening(app, '[data-testid="login-submit"]', "SIGN IN")
      : opening(blank, "#root", "Open up");
  });
  console.log("\nSigning in");
  report("page opened to the form", `${median(results("app")).toFixed(0)} ms`);
  const toBlank = ratio(results("app"), results("blank"));
  report("to a blank Expo app", times(toBlank), atMost(toBlank, 2, "×"));
  const toHome = median(results("signing in"));
  report('"SIGN IN" to Home', `${toHome.toFixed(0)} ms`, atMost(toHome, 1000, "ms"));
}

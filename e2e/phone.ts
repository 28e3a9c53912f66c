import { mkdirSync } from "node:fs";
import { after, before, test } from "node:test";
import type { Browser, BrowserContextOptions, Page } from "playwright-core";
import { startTestBroker, type TestBroker, type TestBrokerOptions } from "../broker/testing.ts";
import { webAppFolder } from "../scripts/webApp.ts";
import { openBrowser } from "./browser.ts";

/** Where pictures go: of each failed journey, and of what a journey asks for. */
export const pictures = new URL("./screenshots/", import.meta.url).pathname;

export interface Phone {
  page: Page;
  broker: TestBroker;
  /** The element that carries this test identifier and can be seen. */
  see(testId: string): ReturnType<Page["locator"]>;
  /** Taps an element by its test identifier. */
  tap(testId: string): Promise<void>;
  /** Keeps a picture of the screen as it is. */
  picture(name: string): Promise<void>;
}

export interface JourneyOptions {
  broker?: TestBrokerOptions;
  screen?: BrowserContextOptions;
  /** Faults of the page that belong to the story, such as a request that the test blocks. */
  expected?: RegExp;
}

let browser: Browser;

/** Call once in each file of journeys. */
export function openBrowserForFile() {
  before(async () => {
    mkdirSync(pictures, { recursive: true });
    browser = await openBrowser();
  });
  after(() => browser.close());
}

/**
 * One story of a trader, on a phone and with a broker of its own. An exception in the page fails it,
 * whatever the screen shows.
 */
export function journey(
  name: string,
  story: (phone: Phone) => Promise<void>,
  { broker: brokerOptions, screen, expected }: JourneyOptions = {},
) {
  void test(name, { timeout: 90_000 }, async () => {
    const broker = await startTestBroker({ webRoot: webAppFolder, ...brokerOptions });
    const context = await browser.newContext({
      viewport: { width: 360, height: 740 },
      deviceScaleFactor: 2,
      isMobile: true,
      hasTouch: true,
      locale: "en-GB",
      baseURL: broker.url,
      ...screen,
    });
    const page = await context.newPage();
    page.setDefaultTimeout(15_000);
    const faults: string[] = [];
    page.on("pageerror", (error) => faults.push(error.stack ?? error.message));
    const see = (testId: string) => page.getByTestId(testId).filter({ visible: true }).first();
    const picture = async (file: string) => {
      await page.screenshot({ path: `${pictures}${file}.png` });
    };
    try {
      await story({ page, broker, see, tap: (testId) => see(testId).tap(), picture });
      const unexpected = faults.filter((fault) => !expected?.test(fault));
      if (unexpected.length > 0) throw new Error(`The page threw:\n${unexpected.join("\n")}`);
    } catch (error) {
      await picture(`failed-${name.replace(/\W+/g, "-").slice(0, 60)}`).catch(() => {});
      throw error;
    } finally {
      await context.close();
      await broker.stop();
    }
  });
}

import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { BrowserContext, Locator, Page } from "playwright-core";

import { openUsersBrowser } from "../e2e/browser.ts";
import { PATIENCE } from "../e2e/phone.ts";

/** Cheap phones are about this much slower than the machines that we work on. */
export const SLOWDOWN = 4;
/** Milliseconds that a tapping finger touches the screen. */
const REST = 60;

export interface SlowPhone {
  page: Page;
  /** Milliseconds of main thread that the page has taken so far. */
  busy(): Promise<number>;
  /** Milliseconds of main thread that the page takes in a second. */
  costOf(milliseconds: number): Promise<number>;
  /** Bytes, after everything that nobody needs has gone. */
  heap(): Promise<number>;
  /** Taps as a finger does, which rests for a moment. */
  press(target: Locator): Promise<void>;
  scroll(pixels: number, pixelsPerSecond: number): Promise<void>;
  slowDown(times: number): Promise<void>;
}

/** From its second visit on it has the page's scripts compiled, as at any time but the first. */
export async function openPhone(address: string): Promise<BrowserContext> {
  const folder = mkdtempSync(join(tmpdir(), "marketloom-bench-"));
  const phone = await openUsersBrowser(folder, {
    baseURL: address,
    viewport: { width: 412, height: 860 },
    isMobile: true,
    hasTouch: true,
    locale: "en-GB",
  });
  phone.on("close", () => rmSync(folder, { recursive: true, force: true }));
  return phone;
}

/** Runs in the page: waits until the element has come to rest, and a finger on its middle would hit it. */
async function middleWhenTouchable(element: Element, patience: number) {
  let last = { x: NaN, y: NaN };
  for (const end = performance.now() + patience; performance.now() < end;) {
    const { left, top, width, height } = element.getBoundingClientRect();
    const [x, y] = [left + width / 2, top + height / 2];
    if (x === last.x && y === last.y && element.contains(document.elementFromPoint(x, y)))
      return last;
    last = { x, y };
    await new Promise(requestAnimationFrame);
  }
  throw new Error(`No finger can reach ${element.outerHTML.slice(0, 200)}`);
}

export async function openSlowPage(phone: BrowserContext): Promise<SlowPhone> {
  const page = await phone.newPage();
  page.on("pageerror", (error) => {
    console.error("The page threw:", error);
    process.exitCode = 1;
  });
  await page.addInitScript(() => performance.setResourceTimingBufferSize(100_000));
  const devTools = await phone.newCDPSession(page);
  const slowDown = async (rate: number) => {
    await devTools.send("Emulation.setCPUThrottlingRate", { rate });
  };
  await slowDown(SLOWDOWN);
  // A phone has no mouse. The browser's begins each page in the corner, where it hovers over a row,
  // and looks what is under it in every frame.
  const putMouseAway = () =>
    devTools.send("Input.dispatchMouseEvent", { type: "mouseMoved", x: -50, y: -50 });
  page.on("load", () => void putMouseAway().catch(() => {}));
  // The thread's own time: what it waits for while others have the processor doesn't count.
  await devTools.send("Performance.enable", { timeDomain: "threadTicks" });

  const busy = async () => {
    const { metrics } = await devTools.send("Performance.getMetrics");
    return 1000 * (metrics.find(({ name }) => name === "TaskDuration")?.value ?? NaN);
  };

  return {
    page,
    slowDown,
    busy,
    async costOf(milliseconds) {
      const [start, before] = [performance.now(), await busy()];
      await page.waitForTimeout(milliseconds);
      const after = await busy();
      return (1000 * (after - before)) / (performance.now() - start);
    },
    async heap() {
      await devTools.send("HeapProfiler.collectGarbage");
      await devTools.send("HeapProfiler.collectGarbage");
      return (await devTools.send("Runtime.getHeapUsage")).usedSize;
    },
    async press(target) {
      const touchPoints = [await target.evaluate(middleWhenTouchable, PATIENCE)];
      await devTools.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints });
      await page.waitForTimeout(REST);
      await devTools.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    },
    async scroll(pixels, pixelsPerSecond) {
      await devTools.send("Input.synthesizeScrollGesture", {
        x: 200,
        y: 350,
        yDistance: -pixels,
        speed: pixelsPerSecond,
        // A synthetic finger can't leave the screen: it scrolls by one screen at most.
        gestureSourceType: "mouse",
      });
      await putMouseAway();
    },
  };
}

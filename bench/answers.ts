import type { Page } from "playwright-core";

/** The browser tells of answers that took at least this long … */
const SHORTEST_MS = 16;
/** … some time after their frame: about as long as a hurried trader pauses between two taps. */
const TELLING_MS = 400;

/**
 * Milliseconds from each tap or key to the frame that answers it. `pausedMs`: how long the story itself
 * waits after its last frame.
 */
export async function answersDuring(
  page: Page,
  story: () => Promise<void>,
  pausedMs = 0,
): Promise<number[]> {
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
      observer.disconnect();
      const quick = performance.interactionCount - before - slowest.size;
      return [...slowest.values(), ...Array.from({ length: quick }, () => shortest)];
    };
  }, SHORTEST_MS);
  await story();
  await page.waitForTimeout(Math.max(0, TELLING_MS - pausedMs));
  const all = await answers.evaluate((collect) => collect());
  if (all.length === 0) throw new Error("The page noticed no tap or key");
  return all;
}

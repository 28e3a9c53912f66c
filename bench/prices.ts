import { atMost, report, times } from "./report.ts";
import type { Contestant, RowsPage } from "./rowsPage.ts";
import { SLOWDOWN } from "./slowPhone.ts";
import type { SlowPhone } from "./slowPhone.ts";
import { median, percentile, race, ratio } from "./statistics.ts";

declare const bench: RowsPage;

const ROUNDS = 7;
/** Milliseconds */
const SETTLING = 800;
const SPAN = 2000;

/** Updates a second */
const BUSY = 1000;
const WILD = 100_000;

/** Shows a list with its feed running for as long as `work` takes. */
async function showing<Result>(
  { page }: SlowPhone,
  contestant: Contestant,
  updates: number,
  work: () => Promise<Result>,
): Promise<Result> {
  await page.evaluate(([name, rate]) => bench.show(name, rate), [contestant, updates] as const);
  await page.waitForTimeout(SETTLING);
  const result = await work();
  await page.evaluate(() => bench.clear());
  return result;
}

async function framesDuring({ page }: SlowPhone, work: () => Promise<unknown>) {
  await page.evaluate(() => bench.startFrames());
  await work();
  return page.evaluate(() => bench.endFrames());
}

const labels: Record<Contestant, string> = {
  ours: "our list",
  bareRows: "bare DOM rows",
  flashList: "FlashList, told once a frame",
  flatList: "FlatList, each row listening",
};

export async function benchPrices(phone: SlowPhone) {
  const cost = await race(["ours", "bareRows", "flashList", "flatList", "wild"], ROUNDS, (name) =>
    name === "wild"
      ? showing(phone, "ours", WILD, () => phone.costOf(SPAN))
      : showing(phone, name, BUSY, () => phone.costOf(SPAN)),
  );
  console.log("\n500 symbols, 14 in view, 1,000 updates a second: main thread in a second");
  for (const name of ["ours", "bareRows", "flashList", "flatList"] as const) {
    report(labels[name], `${median(cost(name)).toFixed(0)} ms`);
  }
  const toBare = ratio(cost("ours"), cost("bareRows"));
  report("ours to bare DOM", times(toBare), atMost(toBare, 1.3, "×"));
  const toFlash = ratio(cost("ours"), cost("flashList"));
  report("ours to FlashList", times(toFlash), atMost(toFlash, 1, "×"));

  console.log("\n100,000 updates a second");
  const toBusy = ratio(cost("wild"), cost("ours"));
  report("ours to ours at 1,000", times(toBusy), atMost(toBusy, 1.15, "×"));
  const { gaps } = await showing(phone, "ours", WILD, () =>
    framesDuring(phone, () => phone.page.waitForTimeout(3 * SPAN)),
  );
  const gap = percentile(gaps, 0.95);
  report("95th percentile from frame to frame", `${gap.toFixed(1)} ms`, atMost(gap, 18.5, "ms"));
  const growth = (await heapGrowth(phone)) / 1e6;
  report("heap after 5 million updates", `${growth.toFixed(1)} MB more`, atMost(growth, 2, "MB"));
}

const heapGrowth = (phone: SlowPhone) =>
  showing(phone, "ours", BUSY, async () => {
    await phone.slowDown(1);
    await phone.page.evaluate(() => bench.flood(100_000));
    const before = await phone.heap();
    await phone.page.evaluate(() => bench.flood(5_000_000));
    const after = await phone.heap();
    await phone.slowDown(SLOWDOWN);
    return after - before;
  });

export async function benchRenders(phone: SlowPhone) {
  const { figures, lists, rows, cells, others } = await showing(phone, "ours", BUSY, async () => {
    // The list has drawn its last rows by then.
    await phone.page.waitForTimeout(SPAN);
    return phone.page.evaluate((span) => bench.countRenders(span), 5 * SPAN);
  });
  console.log(`\nRendered while ${figures} figures changed`);
  report("lists", `${lists}`, atMost(lists, 0, "times"));
  report("rows", `${rows}`, atMost(rows, 0, "times"));
  report("price cells, for another colour or size", `${cells}`);
  report("texts: the figures, and those cells' own", `${others}`);
}

/** Pixels, and pixels a second: a hard fling. */
const DISTANCE = 12_000;
const SPEED = 6000;

export async function benchScrolling(phone: SlowPhone) {
  const blank = new Map<Contestant, number>();
  const names = ["ours", "flashList", "flatList"] as const;
  const gap = await race(names, ROUNDS, (name) =>
    showing(phone, name, BUSY, async () => {
      const frames = await framesDuring(phone, () => phone.scroll(DISTANCE, SPEED));
      blank.set(name, (blank.get(name) ?? 0) + frames.blank);
      return frames.gaps.reduce((sum, next) => sum + next, 0) / frames.gaps.length;
    }),
  );
  console.log("\nFast scrolling, the feed running: from frame to frame");
  for (const name of names) {
    const frames = `${median(gap(name)).toFixed(1)} ms, ${blank.get(name) ?? 0} frames with blanks`;
    report(labels[name], frames);
  }
  const toFlat = ratio(gap("ours"), gap("flatList"));
  report("ours to FlatList", times(toFlat), atMost(toFlat, 0.5, "×"));
  const blanks = blank.get("ours") ?? 0;
  report("our frames with blank rows", `${blanks}`, atMost(blanks, 0, ""));
}

import type { Bench, ContestantName } from "./rows/index.tsx";
import { atMost, report, times } from "./report.ts";
import { SLOWDOWN } from "./slowPhone.ts";
import type { SlowPhone } from "./slowPhone.ts";
import { median, percentile, race, ratio } from "./statistics.ts";

declare const bench: Bench;

const ROUNDS = 7;
/** Milliseconds */
const SETTLING = 800;
const SPAN = 2000;

const QUIET = 1000;
const WILD = 100_000;

interface Show {
  contestant: ContestantName;
  updates: number;
}

const shows = {
  ours: { contestant: "ours", updates: QUIET },
  bareRows: { contestant: "bareRows", updates: QUIET },
  flashList: { contestant: "flashList", updates: QUIET },
  flatList: { contestant: "flatList", updates: QUIET },
  wild: { contestant: "ours", updates: WILD },
} satisfies Record<string, Show>;

/** Shows a list with its feed running for as long as `work` takes. */
async function showing<Result>(
  { page }: SlowPhone,
  { contestant, updates }: Show,
  work: () => Promise<Result>,
): Promise<Result> {
  await page.evaluate(([name, rate]) => bench.show(name, rate), [contestant, updates] as const);
  await page.waitForTimeout(SETTLING);
  const result = await work();
  await page.evaluate(() => bench.clear());
  return result;
}

const watchFrames = async ({ page }: SlowPhone, work: () => Promise<unknown>) => {
  await page.evaluate(() => bench.startFrames());
  await work();
  const frames = await page.evaluate(() => bench.endFrames());
  return frames ?? { gaps: [], blank: 0 };
};

export async function benchPrices(phone: SlowPhone) {
  const names = Object.keys(shows) as (keyof typeof shows)[];
  const costs = await race(names, ROUNDS, (name) =>
    showing(phone, shows[name], () => phone.costOf(SPAN)),
  );
  console.log("\n500 symbols, 14 in view, 1,000 updates a second: main thread in a second");
  for (const [name, label] of [
    ["ours", "our list"],
    ["bareRows", "bare DOM rows"],
    ["flashList", "FlashList told once a frame"],
    ["flatList", "FlatList, a subscription a row"],
  ] as const) {
    report(label, `${median(costs[name]).toFixed(0)} ms`);
  }
  const toBare = ratio(costs.ours, costs.bareRows);
  report("ours to bare DOM", times(toBare), atMost(toBare, 1.3, "×"));
  const toFlash = ratio(costs.ours, costs.flashList);
  report("ours to FlashList", times(toFlash), atMost(toFlash, 1, "×"));

  console.log("\n100,000 updates a second");
  const wild = ratio(costs.wild, costs.ours);
  report("ours to ours at 1,000", times(wild), atMost(wild, 1.15, "×"));
  const { gaps } = await showing(phone, shows.wild, () =>
    watchFrames(phone, () => phone.page.waitForTimeout(3 * SPAN)),
  );
  const gap = percentile(gaps, 0.95);
  report("95th percentile of frame gaps", `${gap.toFixed(1)} ms`, atMost(gap, 18.5, "ms"));
  const growth = (await heapGrowth(phone)) / 1e6;
  report("heap after 5 million updates", `${growth.toFixed(1)} MB more`, atMost(growth, 2, "MB"));
}

async function heapGrowth(phone: SlowPhone) {
  const { page } = phone;
  const growth = await showing(phone, shows.ours, async () => {
    await phone.slowDown(1);
    await page.evaluate(() => bench.flood(100_000));
    const before = await phone.heap();
    await page.evaluate(() => bench.flood(5_000_000));
    return (await phone.heap()) - before;
  });
  await phone.slowDown(SLOWDOWN);
  return growth;
}

export async function benchRenders(phone: SlowPhone) {
  const counts = await showing(phone, shows.ours, () =>
    phone.page.evaluate((span) => bench.renders(span), 5 * SPAN),
  );
  console.log("\nRendered for 100 changed figures");
  const share = (count: number) => ((100 * count) / counts.figures).toFixed(0);
  report("lists", share(counts.lists), atMost(counts.lists, 0, ""));
  report("rows", share(counts.rows), atMost(counts.rows, 0, ""));
  report("price cells, for another colour or size", share(counts.cells));
  report("the figures themselves", share(counts.others));
}

export async function benchScrolling(phone: SlowPhone) {
  const results = { ours: [] as number[], flashList: [] as number[], flatList: [] as number[] };
  const blank = { ours: 0, flashList: 0, flatList: 0 };
  const names = Object.keys(results) as (keyof typeof results)[];
  await race(names, 5, (name) =>
    showing(phone, shows[name], async () => {
      const frames = await watchFrames(phone, () => phone.scroll(20_000, 15_000));
      const mean = frames.gaps.reduce((sum, gap) => sum + gap, 0) / frames.gaps.length;
      results[name].push(mean);
      blank[name] += frames.blank;
      return mean;
    }),
  );
  console.log("\nFast scrolling, the feed running: from frame to frame");
  for (const name of names) {
    report(name, `${median(results[name]).toFixed(1)} ms, ${blank[name]} frames with blank rows`);
  }
  const toFlat = ratio(results.ours, results.flatList);
  report("ours to FlatList", times(toFlat), atMost(toFlat, 0.5, "×"));
  report("our blank frames", `${blank.ours}`, atMost(blank.ours, 0, ""));
}

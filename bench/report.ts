/** One line of the result: what was measured, how it compares, and whether that's good enough. */
export function report(figure: string, measured: string, goal?: { text: string; met: boolean }) {
  const mark = goal ? (goal.met ? "✓" : "✗") : " ";
  console.log(`${mark} ${figure.padEnd(46)} ${measured.padEnd(40)} ${goal?.text ?? ""}`);
}

export const atMost = (value: number, limit: number, unit: string) => ({
  text: `at most ${limit} ${unit}`,
  met: value <= limit,
});

export const times = (value: number) => `${value.toFixed(2)} ×`;

export const ms = (value: number) => `${value.toFixed(value < 20 ? 1 : 0)} ms`;

export const reportTime = (figure: string, value: number, limit: number) =>
  report(figure, ms(value), atMost(value, limit, "ms"));

export const reportRatio = (figure: string, value: number, limit: number) =>
  report(figure, times(value), atMost(value, limit, "×"));

export const reportNone = (figure: string, count: number) =>
  report(figure, `${count}`, { text: "none", met: count === 0 });

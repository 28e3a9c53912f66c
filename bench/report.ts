/** One line of the result: what was measured, how it compares, and whether that's good enough. */
export function report(figure: string, measured: string, goal?: { text: string; met: boolean }) {
  const mark = goal ? (goal.met ? "✓" : "✗") : " ";
  console.log(`${mark} ${figure.padEnd(46)} ${measured.padEnd(34)} ${goal?.text ?? ""}`);
}

export const atMost = (value: number, limit: number, unit: string) => ({
  text: `at most ${limit} ${unit}`,
  met: value <= limit,
});

export const times = (value: number) => `${value.toFixed(2)} ×`;

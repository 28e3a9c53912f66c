export interface Scale {
  low: number;
  high: number;
  /** Where the lines stand, lowest first; 0 is always one of them. */
  marks: number[];
  /** Digits after the point that the marks need. */
  decimals: number;
}

/** Lines between 0 and the furthest value, at most. */
const MOST_LINES = 3;

/** Round figures around zero that hold all values. */
export function scaleFor(values: readonly number[]): Scale {
  const [lowest, highest] = [Math.min(0, ...values), Math.max(0, ...values)];
  const furthest = Math.max(highest, -lowest);
  if (furthest === 0) return { low: -1, high: 1, marks: [0], decimals: 0 };
  const power = Math.floor(Math.log10(furthest / MOST_LINES));
  const unit = 10 ** power;
  const factor = [1, 2, 5, 10].find((candidate) => candidate * unit * MOST_LINES >= furthest) ?? 10;
  const step = factor * unit;
  const [first, last] = [Math.floor(lowest / step), Math.ceil(highest / step)];
  return {
    low: first * step,
    high: last * step,
    marks: Array.from({ length: last - first + 1 }, (_, index) => (first + index) * step),
    decimals: Math.max(0, factor === 10 ? -power - 1 : -power),
  };
}

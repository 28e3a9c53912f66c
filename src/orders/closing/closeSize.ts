import { BigNumber, decimals, numberOrDefault } from "../../model/number";
import type { OpenOrder } from "../../model/orderRecords";

/* How much of a position may be closed, in lots. */

type Position = Partial<Pick<OpenOrder, "lotSize" | "minContractLotSize" | "lotSizeStep">>;

/** The whole position may always be closed, also a rest below the symbol's minimum. */
export function sizeBoundsOf({ lotSize, minContractLotSize }: Position) {
  const max = Math.abs(numberOrDefault(lotSize));
  return { min: Math.min(numberOrDefault(minContractLotSize), max), max };
}

export function isClosableSize(size: number, position: Position) {
  const { min, max } = sizeBoundsOf(position);
  const hasMinimum = position.minContractLotSize !== undefined;
  return size > 0 && (size === max || (hasMinimum && size >= min && size <= max));
}

function bounded(size: BigNumber, position: Position) {
  const { min, max } = sizeBoundsOf(position);
  return BigNumber.min(max, BigNumber.max(min, size)).toNumber();
}

/** What a typed size becomes. Rounding comes first: it mustn't end above the position's size. */
export function correctedSize(size: number, position: Position) {
  if (size === sizeBoundsOf(position).max) return size;
  return bounded(new BigNumber(size).decimalPlaces(decimals(position.lotSizeStep)), position);
}

export function steppedSize(size: number, steps: 1 | -1, position: Position) {
  const next = new BigNumber(numberOrDefault(position.lotSizeStep)).times(steps).plus(size);
  const cut = next.decimalPlaces(decimals(position.lotSizeStep), BigNumber.ROUND_DOWN);
  return bounded(cut, position) || size;
}

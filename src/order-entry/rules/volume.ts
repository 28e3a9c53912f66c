import { BigNumber, decimals } from "../../model/number";
import type { SymbolDetails } from "../../model/symbol";
import { figureOf, type OrderFormValues } from "./values";

export type LotLimits = Partial<
  Pick<SymbolDetails, "contractSize" | "minContractLotSize" | "maxContractLotSize" | "lotSizeStep">
>;

/** One size in both of its measures. They are only ever written together, so they always agree. */
export type OrderSize = Pick<OrderFormValues, "volume" | "units">;

export const NO_SIZE: OrderSize = { volume: "", units: "" };

const sizeOf = (volume: BigNumber, { contractSize }: LotLimits): OrderSize => ({
  volume: volume.toFixed(),
  units: volume.times(contractSize || 1).toFixed(),
});

/** The typed text stays as it is, and the other measure follows it unrounded. */
export function typedSize(text: string, isLots: boolean, { contractSize }: LotLimits): OrderSize {
  if (!contractSize) return { volume: text, units: text };
  const typed = figureOf(text);
  return isLots
    ? { volume: text, units: typed?.times(contractSize).toFixed() ?? "" }
    : { volume: typed?.div(contractSize).toFixed() ?? "", units: text };
}

/** Within the symbol's limits, and cut down to a whole number of steps counted from 0. */
export function normalizedSize(volume: BigNumber | undefined, limits: LotLimits): OrderSize {
  if (!volume) return NO_SIZE;
  const { minContractLotSize: minimum = 0, maxContractLotSize: maximum, lotSizeStep } = limits;
  if (maximum && volume.gt(maximum)) return sizeOf(new BigNumber(maximum), limits);
  const onStep = lotSizeStep ? volume.idiv(lotSizeStep).times(lotSizeStep) : volume;
  return sizeOf(BigNumber.max(onStep, minimum), limits);
}

/** One step up or down; an empty field starts at the smallest size. None without the limits. */
export function steppedSize(volume: string, isIncrease: boolean, limits: LotLimits) {
  const { lotSizeStep, contractSize, minContractLotSize } = limits;
  if (!lotSizeStep || !contractSize || minContractLotSize === undefined) return undefined;
  const next =
    figureOf(volume)?.plus(isIncrease ? lotSizeStep : -lotSizeStep) ??
    BigNumber.max(minContractLotSize, lotSizeStep);
  return normalizedSize(next, limits);
}

/** The size that a new form starts with: the last one, raised to this symbol's smallest. */
export function getDefaultSizeForReset(savedVolume: string | undefined, limits: LotLimits) {
  const saved = figureOf(savedVolume);
  if (!saved || !limits.minContractLotSize) return NO_SIZE;
  const rounded = saved.decimalPlaces(decimals(limits.lotSizeStep));
  return sizeOf(BigNumber.max(rounded, limits.minContractLotSize), limits);
}

/** Centroid's deviation counts whole points from 0. Minus leaves an empty field empty. */
export function steppedDeviation(text: string, isIncrease: boolean) {
  const deviation = figureOf(text);
  if (!deviation) return isIncrease ? "0" : "";
  return BigNumber.max(deviation.plus(isIncrease ? 1 : -1), 0).toFixed();
}

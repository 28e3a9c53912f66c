import { BigNumber } from "../../src/model/number.ts";

export const ZERO = new BigNumber(0);

/** Every account currency has two digits; halves are rounded up. */
export const toCents = (amount: BigNumber): BigNumber =>
  amount.decimalPlaces(2, BigNumber.ROUND_HALF_UP);

/** The share that a part of the volume has in an amount. */
export const shareOf = (amount: BigNumber, part: BigNumber, whole: BigNumber): BigNumber =>
  part.eq(whole) ? amount : toCents(amount.times(part).div(whole));

export const sumOf = (amounts: BigNumber[]): BigNumber =>
  amounts.reduce((sum, amount) => sum.plus(amount), ZERO);

/** Prices are kept in whole points. */
export const priceFrom = (points: number, decimal: number): BigNumber =>
  new BigNumber(points).shiftedBy(-decimal);

export const pointsFrom = (price: number, decimal: number): number =>
  new BigNumber(price).shiftedBy(decimal).decimalPlaces(0, BigNumber.ROUND_HALF_UP).toNumber();

import { BigNumber, numberOrDefault } from "../../model/number";
import type { EBaseCurrency, TradingAccount } from "../../model/session";

/** A copy, in the broker's order otherwise. */
export const selectedFirst = <Account extends Pick<TradingAccount, "selected">>(
  accounts: readonly Account[],
) => [
  ...accounts.filter(({ selected }) => selected),
  ...accounts.filter(({ selected }) => !selected),
];

/** In the order in which the currencies first appear. An account without a balance adds nothing. */
export function totalsByCurrency(
  accounts: readonly Pick<TradingAccount, "baseCurrency" | "balance">[],
) {
  const totals = new Map<EBaseCurrency, BigNumber>();
  for (const { baseCurrency, balance } of accounts) {
    const sum = totals.get(baseCurrency) ?? new BigNumber(0);
    totals.set(baseCurrency, sum.plus(numberOrDefault(balance)));
  }
  return Array.from(totals, ([currency, sum]) => ({ currency, total: sum.toFormat(2) }));
}

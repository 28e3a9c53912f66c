import type { Account } from "./accounts.ts";
import type { Books } from "./books.ts";

/** Opening balances only, until the trading area keeps the books. */
const BALANCES: Record<number, number> = {
  500101: 10_000,
  500102: 2500,
  500901: 100_000,
  500201: 5000,
  500301: 1000,
  500902: 10_000,
  500910: 10_000,
};
const balance = ({ number }: Account) => BALANCES[number] ?? 0;

export const interimBooks: Books = {
  balances: (account) => ({
    equity: balance(account),
    margin: 0,
    balance: balance(account),
    freeMargin: balance(account),
    profitLoss: 0,
    marginLevel: 0,
    marginCall: account.marginCall,
    marginStopout: account.marginStopout,
    notional: 0,
    commission: 0,
    swaps: 0,
    availableWithdraw: balance(account),
    credit: 0,
    tradingState: "NEUTRAL",
  }),
  totals: (account) => ({ credit: 0, deposit: balance(account), withdrawal: 0, realisedProfit: 0 }),
  dayProfits: () => [],
  portfolio: (account) => ({ currency: account.currency, total: 0, items: [] }),
  book() {},
};

import type { TradingAccountBalances } from "../../model/session";
import { useAuthWithKeys } from "../auth";

/** The selected account's figures, as fresh as they are known. */
export function useBalances(): TradingAccountBalances {
  const { selectedTradingAccount, selectedTradingAccountBalances } = useAuthWithKeys([
    "selectedTradingAccount",
    "selectedTradingAccountBalances",
  ]);
  // Never field by field from both: that would mix figures of two moments.
  return selectedTradingAccountBalances ?? selectedTradingAccount ?? {};
}

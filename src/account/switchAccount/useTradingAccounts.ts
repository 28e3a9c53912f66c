import { useCallback } from "react";

import type { TradingAccount } from "../../model/session";
import { useAuthWithKeys } from "../../session/auth";

const NO_ACCOUNTS: readonly TradingAccount[] = [];

/** One number may be listed twice, on two servers or with two kinds of access. */
export const accountKeyOf = ({ accountNumber }: TradingAccount, index: number) =>
  `${index}-${accountNumber}`;

/** The user's accounts, and which of them the app works on. */
export function useTradingAccounts() {
  const { userProfile, selectedTradingAccount } = useAuthWithKeys([
    "userProfile",
    "selectedTradingAccount",
  ]);
  const isCurrent = useCallback(
    ({ accountNumber, serverId, selected }: TradingAccount) =>
      selected &&
      accountNumber === selectedTradingAccount?.accountNumber &&
      serverId === selectedTradingAccount.serverId,
    [selectedTradingAccount],
  );
  return { accounts: userProfile?.tradingAccounts ?? NO_ACCOUNTS, isCurrent };
}

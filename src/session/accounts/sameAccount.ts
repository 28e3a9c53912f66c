import type { TradingAccount, TradingAccountIdentity } from "../../model/session";

export const isSameAccount = (one: TradingAccountIdentity, other: TradingAccountIdentity) =>
  one.metatraderId === other.metatraderId && one.serverId === other.serverId;

/** One account may be listed twice, under two kinds of access. */
export const isSameEntry = (one: TradingAccount, other: TradingAccount | undefined) =>
  one.accountId === other?.accountId && one.serverId === other.serverId;

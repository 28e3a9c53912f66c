import type { TradingAccount, TradingAccountIdentity } from "../../model/session";

/** An account may have no login, and is the same one all the same. */
const isSameId = (one?: number, other?: number) => one === other || Number(one) === Number(other);

/** A broker may write ids as texts, and leave out the server where there's only one. */
export const isSameAccount = (one: TradingAccountIdentity, other: TradingAccountIdentity) =>
  isSameId(one.metatraderId, other.metatraderId) &&
  (one.serverId === undefined ||
    other.serverId === undefined ||
    isSameId(one.serverId, other.serverId));

/**
 * One account may be listed twice, under two kinds of access. Its `accountId` alone says nothing: it
 * may be the number in a user's own list.
 */
export const isSameEntry = (one: TradingAccount, other: TradingAccount | undefined) =>
  other !== undefined && one.accountId === other.accountId && isSameAccount(one, other);

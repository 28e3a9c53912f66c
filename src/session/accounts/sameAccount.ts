import type { TradingAccount, TradingAccountIdentity } from "../../model/session";

/** Returns true if the IDs are equal or both missing. Some brokers send them as strings. */
const isSameId = (one?: number, other?: number) => one === other || Number(one) === Number(other);

/** Ignores a missing `serverId`, because brokers with only one server may not send it. */
export const isSameAccount = (one: TradingAccountIdentity, other: TradingAccountIdentity) =>
  isSameId(one.metatraderId, other.metatraderId) &&
  (one.serverId === undefined ||
    other.serverId === undefined ||
    isSameId(one.serverId, other.serverId));

/**
 * Returns true if both are the same entry in a list of accounts. An account may be listed twice,
 * with different access rights, so `accountId` must be the same. Another user's account may have
 * the same `accountId`, so `isSameAccount` must be true as well.
 */
export const isSameEntry = (one: TradingAccount, other: TradingAccount | undefined) =>
  other !== undefined && one.accountId === other.accountId && isSameAccount(one, other);

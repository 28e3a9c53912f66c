import { EStorageKey, setStoredValue } from "../../core/storage";
import type { TradingAccount } from "../../model/session";
import { socketService } from "../../realtime/socket";
import { isSameEntry } from "./sameAccount";

/** Topic paths and the chart's page are built from these. */
const STORED_FIELDS = [
  ["userGroup", EStorageKey.META_TRADER_GROUP],
  ["traderSubscription", EStorageKey.TRADE_SUBSCRIPTION],
  ["marketSubscription", EStorageKey.MARKET_SUBSCRIPTION],
] as const;

/**
 * For the account that is selected, or read again while it is: stores its group and topics, and gives the
 * record to hold. The broker may have moved it to another group since `before`. Whatever prices and terms
 * the app has are then the former group's, and a new connection has all of them read anew.
 */
export function followGroup(read: TradingAccount, before: TradingAccount | undefined) {
  const held = before && isSameEntry(before, read) ? before : read;
  const account = { ...read };
  let isMoved = false;
  for (const [field, key] of STORED_FIELDS) {
    // An answer that leaves it out says nothing against the one held.
    account[field] ||= held[field];
    isMoved ||= account[field] !== held[field];
    setStoredValue(key, account[field]);
  }
  if (isMoved) socketService.renew();
  return account;
}

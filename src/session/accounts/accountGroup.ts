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
 * Where several servers answer, some may not know of a move yet. The new connection has the accounts read
 * at once: a phone that followed that answer too would go back and forth, with all its requests.
 */
const MOVE_HOLDS_MS = 10_000;

/** The selected account's group and topics. The broker may move it to another group at any time. */
export class AccountGroup {
  private movedAt = -Infinity;

  /**
   * For the account that is selected, or read again while it is `before`: stores what it belongs to, and
   * gives the record to hold. After a move whatever prices and terms the app has are the former group's,
   * and a new connection has all of them read anew.
   */
  follow(read: TradingAccount, before: TradingAccount | undefined) {
    const held = before && isSameEntry(before, read) ? before : read;
    if (held === read) this.movedAt = -Infinity;
    const hasJustMoved = Date.now() - this.movedAt < MOVE_HOLDS_MS;
    const account = { ...read };
    let isMoved = false;
    for (const [field, key] of STORED_FIELDS) {
      // An answer that leaves it out says nothing against the one held.
      if (hasJustMoved || !account[field]) account[field] = held[field];
      isMoved ||= account[field] !== held[field];
      setStoredValue(key, account[field]);
    }
    if (isMoved) {
      this.movedAt = Date.now();
      socketService.renew();
    }
    return account;
  }
}

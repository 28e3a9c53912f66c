import { control, requestsUnder } from "../../scripts/jest/broker";
import type { OpenOrder } from "../model/orderRecords";
import { authService } from "../session/auth";
import { orderService } from "./orders";

/* For tests, against the broker of their file. */

export async function switchTo(accountNumber: number) {
  const accounts = authService.context.userProfile?.tradingAccounts ?? [];
  const account = accounts.find((entry) => entry.accountNumber === accountNumber);
  if (!account) throw new Error(`${accountNumber} isn't listed`);
  await authService.nativeSwitchTradingAccount(account);
}

/** Books positions on the selected account and lists them. Gives the first. */
export async function openPositions(
  position: Partial<Pick<OpenOrder, "symbol" | "orderType" | "lotSize" | "openPrice">>,
  count = 1,
) {
  const { accountNumber } = authService.context.selectedTradingAccount ?? {};
  const defaults = { symbol: "AUDUSD", orderType: 0, lotSize: 0.01 };
  const [id] = await control("position", { accountNumber, ...defaults, ...position, count });
  // The refresh that follows a message of the broker may take a fetch's place.
  for (;;) {
    await orderService.softRefreshOrders();
    const listed = orderService.context.orders.find(({ orderId }) => orderId === id);
    if (listed) return listed;
  }
}

/** Gives the requests that change orders and were made from now on. */
export async function watchTrades() {
  const before = (await requestsUnder("/api/trade")).length;
  return async () => (await requestsUnder("/api/trade")).slice(before);
}

import type { OpenOrder } from "../../src/model/orderRecords.ts";

/** An open position of one lot, of which 0.01 or more can be closed. */
export const position: OpenOrder = {
  orderId: 7,
  symbol: "EURUSD",
  orderType: 0,
  state: 0,
  openTime: 0,
  lotSize: 1,
  openPrice: 1.1,
  currentPrice: 1.1,
  profit: 0,
  decimal: 5,
  lotSizeStep: 0.01,
  minContractLotSize: 0.01,
  contractSize: 100_000,
  exchangeRate: 1,
  profitMode: 0,
  isEnable: true,
  closable: true,
  editable: true,
  trackable: true,
};

import { holdAnswer } from "../../../scripts/jest/answers";
import { control, watchOrders } from "../../../scripts/jest/broker";
import { inTimeZone } from "../../../scripts/jest/timeZone";
import { companyService } from "../../core/company/company";
import { EOrderIndicate } from "../../model/order";
import { appNavigationService } from "../../session/appNavigation";
import { endSession, startSession } from "../../session/testSession";
import { confirmationService } from "../confirmation/confirmation";
import { orderInfoOf } from "../confirmation/orderInfo";
import { newOrderService } from "../newOrder";
import { EPricePointsType } from "../rules/stops";
import { openEdit, openTicket, submitAndConfirm, watchToasts } from "../testTicket";
import { editOrderService as edit } from "./editOrder";

const DETAILS = "/api/market/v1/symbol/order/detail";

const typeStopLoss = (text: string) =>
  edit.handleStopChange(EPricePointsType.STOP_LOSS, EOrderIndicate.PRICE, text);

function confirmationRows() {
  const { order } = confirmationService.context;
  const rows = order ? orderInfoOf(order, "METATRADER5").flat() : [];
  return Object.fromEntries(rows.map(({ title, value }) => [title, value]));
}

let sent: Awaited<ReturnType<typeof watchOrders>>;

beforeEach(async () => {
  await startSession();
  sent = await watchOrders();
});
afterEach(endSession);

test.each([
  ["orders", "EURUSD", "OPEN_POSITION"],
  ["pendingOrders", "GBPUSD", "PENDING_ORDER"],
] as const)("an untouched one of the %s closes without a request", async (list, symbol, tab) => {
  await openEdit(list, symbol);
  await submitAndConfirm(edit);
  expect(await sent()).toEqual([]);
  expect(edit.context.order).toBeUndefined();
  expect(appNavigationService.context.transactionSelectedTab).toBe(tab);
});

test("a position keeps its size, however small, and the stop that wasn't touched", async () => {
  const { expectToast } = watchToasts();
  await control("symbol", { symbol: "EURUSD", minContractLotSize: 1 });
  const { orderId, takeProfit } = await openEdit("orders", "EURUSD");
  typeStopLoss("");
  edit.submit();
  expect(confirmationRows()).toMatchObject({ Volume: "0.1", "Stop Loss": "--" });
  await confirmationService.confirm();
  expect(await sent()).toEqual([
    { orderId, symbol: "EURUSD", indicate: "PRICE", takeProfit, units: "10000", fillPolicy: 0 },
  ]);
  expect(edit.context.order).toBeUndefined();
  await expectToast(
    "Market Order Updated",
    "EURUSD - BUY ORDER updated, Volume: 0.1 / Units: 10,000. Entry Price: 1.08350. Take Profit: 1.12500.",
  );
  await control("symbol", { symbol: "EURUSD", minContractLotSize: 0.01 });
});

test("after a lost reply the confirmation goes and the form stays, and can undo the change", async () => {
  await openEdit("orders", "EURUSD");
  const { stopLoss } = edit.context.values;
  typeStopLoss("1.01");
  await control("fail", { path: "/api/trade/v2/market", drop: true });
  await submitAndConfirm(edit);
  expect(confirmationService.context.order).toBeUndefined();
  expect(edit.context).toMatchObject({ loading: false, order: { symbol: "EURUSD" } });

  typeStopLoss(stopLoss);
  await submitAndConfirm(edit);
  expect(await sent()).toHaveLength(2);
});

test("an order is never priced with the details of the one edited before", async () => {
  const slow = holdAnswer(DETAILS);
  const first = openEdit("orders", "EURUSD");
  await slow.answered;
  await openEdit("orders", "XAUUSD");
  await slow.release();
  await first;
  expect(edit.context.symbolDetails?.symbol).toBe("XAUUSD");

  await control("fail", { path: DETAILS, status: 500 });
  await openEdit("pendingOrders", "GBPUSD");
  expect(edit.context).toMatchObject({ loadingSymbolDetails: false });
  expect(edit.context.symbolDetails).toBeUndefined();
});

describe.each(["Asia/Singapore", "America/New_York"])("an expiry chosen in %s", (zone) => {
  inTimeZone(zone);
  const year = new Date().getFullYear() + 1;
  const reading = (day: number, hour = 0, minute = 0) =>
    new Date(year, 4, day, hour, minute).getTime();
  /** The server's clock is three hours ahead of UTC. */
  const atServer = (day: number, hour = 0, minute = 0) => Date.UTC(year, 4, day, hour - 3, minute);

  test.each([
    ["SERVER", "SPECIFIED_TIMESTAMP", [14, 30], atServer, { "Expiry Date": `10/05/${year} 14:30` }],
    ["CLIENT", "SPECIFIED_TIMESTAMP", [14, 30], reading, { "Expiry Date": `10/05/${year} 14:30` }],
    ["SERVER", "SPECIFIED_DAY", [], atServer, { "Expiry Date": `10/05/${year}` }],
    ["CLIENT", "SPECIFIED_DAY", [], atServer, { "Expiry Date (GMT+3)": `10/05/${year}` }],
  ] as const)(
    "by %s time, %s, means the same when placed, kept and changed",
    async (rule, tradeExpiry, [hour, minute], moment, row) => {
      await control("company", { marketTimeManagement: rule });
      await companyService.retrieveCompanyProfile();
      await openTicket("AUDUSD", "LIMIT");
      newOrderService.formSetValues({
        price: "0.5",
        tradeExpiry,
        expiration: reading(10, hour, minute),
      });
      await submitAndConfirm();

      await openEdit("pendingOrders", "AUDUSD");
      edit.formSetValues({ price: "0.51" });
      edit.submit();
      expect(confirmationRows()).toMatchObject(row);
      await confirmationService.confirm();

      await openEdit("pendingOrders", "AUDUSD");
      edit.formSetValues({ expiration: reading(12, hour, minute) });
      await submitAndConfirm(edit);
      expect(await sent()).toMatchObject(
        [10, 10, 12].map((day) => ({ expiration: moment(day, hour, minute) })),
      );
    },
  );
});

import { waitFor } from "@testing-library/react";

import { control } from "../../../scripts/jest/broker";
import { endSession, startSession } from "../../session/testSession";
import { searchHistoryService } from "./searchHistory";

const PATH = "/api/market/v1/symbols/search/history";
const picked = () => searchHistoryService.context.searchHistories.map(({ symbol }) => symbol);

beforeEach(async () => {
  await startSession();
  await searchHistoryService.deleteSearchHistories();
  await searchHistoryService.updateSearchHistory("EURUSD");
  await searchHistoryService.updateSearchHistory("XAUUSD");
});
afterEach(() => endSession());

test("a pick comes first, and one or all can be taken out", async () => {
  expect(picked()).toEqual(["XAUUSD", "EURUSD"]);
  await searchHistoryService.updateSearchHistory("EURUSD");
  expect(picked()).toEqual(["EURUSD", "XAUUSD"]);
  await searchHistoryService.deleteSearchHistories("EURUSD");
  expect(picked()).toEqual(["XAUUSD"]);
  await searchHistoryService.deleteSearchHistories();
  expect(picked()).toEqual([]);
});

test("what the broker hasn't done isn't shown as done", async () => {
  await control("fail", { path: PATH, method: "DELETE", status: 500, code: "500" });
  await searchHistoryService.deleteSearchHistories();
  expect(picked()).toEqual(["XAUUSD", "EURUSD"]);
});

test("the next user doesn't see what this one has looked for", async () => {
  await endSession();
  await waitFor(() => expect(picked()).toEqual([]));
});

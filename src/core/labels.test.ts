import { EChartPeriod } from "../model/chart";
import { englishTexts } from "../translations/en_GB";
import { mapResponseCodeToMessage } from "./api/responseCodes";
import { responseTexts } from "./api/responseTexts";
import { getMappedEnumLabelFn, getSeriesTextMap, mapPeriodToText } from "./labels";

test.each([
  ["PERIOD_M15", true, "15m"],
  ["PERIOD_M15", false, "15min"],
  ["PERIOD_H4", false, "4H"],
  ["PERIOD_W1", true, "1W"],
  ["PERIOD_MN1", true, "1M"],
] as const)("%s, short: %j, reads %s", (period, short, text) => {
  expect(mapPeriodToText(period, short)).toBe(text);
});

test("every period has a label of its own", () => {
  const labels = Object.values(EChartPeriod).map((period) => mapPeriodToText(period, true));
  expect(new Set(labels).size).toBe(18);
});

test("only MetaTrader 5 draws the ask", () => {
  expect(getSeriesTextMap("METATRADER5").lineAsk?.()).toBe("Line (Bid & Ask)");
  expect(getSeriesTextMap("CENTROID").lineAsk).toBeUndefined();
});

test.each([
  [null, "-"],
  [0, "zero"],
  [7, "7"],
])("of a table's labels %j gets %j", (value, label) => {
  expect(getMappedEnumLabelFn({ 0: () => "zero" }, value)()).toBe(label);
});

describe("why a request failed", () => {
  test.each([
    ["MT4_1004", "Not enough", "Insufficient balance"],
    ["10035", undefined, "Incorrect or prohibited\u00a0order type"],
    ["B_1004", undefined, "Verification code expired"],
    ["401", "Please sign in again.", "Please sign in again."],
    ["401", "", "Unexpected error"],
    ["constructor", undefined, "Unexpected error"],
    [undefined, "From the broker", "From the broker"],
  ])("%j with the back end's %j reads %j", (code, message, text) => {
    expect(mapResponseCodeToMessage(code, message)).toBe(text);
  });

  test("every text of the table can be translated", () => {
    const known = new Set<string>(englishTexts);
    expect(Array.from(responseTexts.values()).filter((text) => !known.has(text))).toEqual([]);
  });
});

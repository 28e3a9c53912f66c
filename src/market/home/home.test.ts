import { ESymbolType } from "../../model/symbol";
import { labelOf } from "../../ui/sheets/selectOption";
import { dailyChangeText } from "../prices/dailyChange";
import { categoryTabs } from "./categoryTabs";

test("a category without a list of its own has no tab, also one that is new to the app", () => {
  // A broker may know more types than this version does.
  const fromBroker: ESymbolType[] = JSON.parse('["FOREX", "OTHER", "ETF", "SHARE", "COM"]');
  expect(categoryTabs(fromBroker).map((tab) => [labelOf(tab), tab.value])).toEqual([
    ["Forex", "FOREX"],
    ["Shares", "SHARES"],
    ["Commodities", "COMMS"],
  ]);
  expect(categoryTabs([ESymbolType.OTHERS])).toEqual([]);
});

test.each([
  [1.1, 1.1025, "+0.23%"],
  [1.1025, 1.1, "-0.23%"],
  [1.1, 1.1, "+0.00%"],
  [0, 1.1, "--"],
  [undefined, 1.1, "--"],
  [null, 1.1, "--"],
  // Never −100 %
  [1.1, undefined, "--"],
])("opened at %s, a bid of %s shows %s", (open, bid, text) => {
  expect(dailyChangeText(open, bid)).toBe(text);
});

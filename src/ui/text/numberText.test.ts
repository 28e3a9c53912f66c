import type { EBaseCurrency } from "../../model/session";
import { getNumberText } from "./numberText";

const signed = { showNumericSymbol: true, showPlusIfProfit: true };

test.each([
  [
    { value: -2500.456, baseCurrency: "EUR", showNumericSymbol: true, showCurrencySymbol: true },
    "-€2,500.46",
    false,
  ],
  [{ value: 12.3, ...signed }, "+12.30", true],
  [{ value: -3.2, decimals: 1 }, "3.2", false],
  [{ value: -1.5, displayAsProfit: true, showPercentageSymbol: true, ...signed }, "+1.50%", true],
  [{ value: 0, showCurrencySymbol: true, ...signed }, "+$0.00", true],
  [{ value: 0, dashWhenEmpty: true, showCurrencySymbol: true, ...signed }, "+$--", true],
  [{ value: -0, dashWhenEmpty: true, showNumericSymbol: true }, "--", true],
  [{ value: 0, displayAsProfit: false, showNumericSymbol: true }, "-0.00", false],
  [{ value: 1.005 }, "1.01", true],
  [{ value: 1_234_567.891, decimals: 0 }, "1,234,568", true],
  [{ value: undefined, ...signed }, "--", undefined],
  [{ value: Number.NaN, showCurrencySymbol: true, ...signed }, "--", undefined],
  [{ value: Number.POSITIVE_INFINITY }, "--", undefined],
] as const)("%j shows as %s", (props, text, isProfit) => {
  expect(getNumberText(props)).toEqual({ text, isProfit });
});

test('a text instead of a number is shown as "--", and an unknown currency has no symbol', () => {
  const digits: { value: number } = JSON.parse('{ "value": "1.0842" }');
  expect(getNumberText(digits).text).toBe("--");
  const currency: { baseCurrency: EBaseCurrency } = JSON.parse('{ "baseCurrency": "XYZ" }');
  expect(getNumberText({ ...currency, value: 5, showCurrencySymbol: true }).text).toBe("5.00");
});

import { kSeparator } from "../../model/number";
import { CurrencySymbol, EBaseCurrency } from "../../model/session";

export interface NumberTextProps {
  value?: number;
  decimals?: number;
  baseCurrency?: EBaseCurrency;
  /** A zero shows as "--". */
  dashWhenEmpty?: boolean;
  /** Whether it counts as a profit; if it isn't said, the value decides. */
  displayAsProfit?: boolean;
  /** Without it a loss has no minus: set it wherever the value can be negative. */
  showNumericSymbol?: boolean;
  showPlusIfProfit?: boolean;
  showCurrencySymbol?: boolean;
  showPercentageSymbol?: boolean;
}

export const NO_FIGURE = "--";

/** The text of a figure, and whether it's a profit: neither, if there is no figure. */
export function getNumberText({
  value,
  decimals = 2,
  baseCurrency = EBaseCurrency.USD,
  dashWhenEmpty = false,
  displayAsProfit,
  showNumericSymbol = false,
  showPlusIfProfit = false,
  showCurrencySymbol = false,
  showPercentageSymbol = false,
}: NumberTextProps): { text: string; isProfit?: boolean } {
  // Also a text of digits, which a broker may send by mistake, isn't a figure.
  if (value === undefined || !Number.isFinite(value)) return { text: NO_FIGURE };

  const isProfit = displayAsProfit ?? value >= 0;
  const profitSign = showPlusIfProfit ? "+" : "";
  const sign = isProfit ? profitSign : "-";
  const figure = value === 0 && dashWhenEmpty ? NO_FIGURE : kSeparator(Math.abs(value), decimals);
  const text = [
    showNumericSymbol ? sign : "",
    showCurrencySymbol ? (CurrencySymbol[baseCurrency] ?? "") : "",
    figure,
    showPercentageSymbol ? "%" : "",
  ].join("");
  return { text, isProfit };
}

import { memo } from "react";

import { createStyles } from "../styles";
import { AndroidText, type AndroidTextProps } from "./AndroidText";
import { getNumberText, type NumberTextProps } from "./numberText";

interface FormattedNumberTextProps extends NumberTextProps, Omit<AndroidTextProps, "children"> {
  showProfitOrLossColor?: boolean;
}

/** Prices, amounts, profits and percentages. It stands in every live price cell. */
export const FormattedNumberText = memo(function FormattedNumberText({
  value,
  decimals,
  baseCurrency,
  dashWhenEmpty,
  displayAsProfit,
  showNumericSymbol,
  showPlusIfProfit,
  showCurrencySymbol,
  showPercentageSymbol,
  showProfitOrLossColor = false,
  style,
  ...rest
}: FormattedNumberTextProps) {
  const styles = useStyles();
  const { text, isProfit } = getNumberText({
    value,
    decimals,
    baseCurrency,
    dashWhenEmpty,
    displayAsProfit,
    showNumericSymbol,
    showPlusIfProfit,
    showCurrencySymbol,
    showPercentageSymbol,
  });
  const isColored = showProfitOrLossColor && isProfit !== undefined;
  return (
    <AndroidText
      {...rest}
      style={[styles.figure, style, isColored && (isProfit ? styles.profit : styles.loss)]}
    >
      {text}
    </AndroidText>
  );
});

const useStyles = createStyles(({ colors }) => ({
  // Digits of one width: a price that changes doesn't push its neighbours.
  figure: { letterSpacing: -0.3, fontVariant: ["tabular-nums"] },
  profit: { color: colors.pnl.green },
  loss: { color: colors.pnl.red },
}));

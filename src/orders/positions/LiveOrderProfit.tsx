import { memo, useEffect } from "react";

import { convertSize } from "../../core/device";
import { useQuoteValue } from "../../market/prices/quotes";
import { kSeparator, numberOrDefault } from "../../model/number";
import type { OpenOrder, OrderId } from "../../model/orderRecords";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import type { AndroidTextProps } from "../../ui/text/AndroidText";
import { NO_FIGURE } from "../../ui/text/numberText";
import { useLiveProfit } from "./useLiveProfit";

interface LiveOrderProfitProps {
  order: OpenOrder;
  /** In design units. */
  size?: number;
  onProfitChange?: (orderId: OrderId, profit: number) => void;
}

/** Characters. Millions, as in an account in yen, are set smaller rather than cut off. */
const LONGEST_AT_FULL_SIZE = 11;

/** A position's profit as it moves with the price. A tick renders this text and nothing around it. */
export const LiveOrderProfit = memo(function LiveOrderProfit({
  order,
  size = 12,
  onProfitChange,
}: LiveOrderProfitProps) {
  const styles = useStyles();
  const profit = numberOrDefault(useLiveProfit(order));
  const isOutdated = useQuoteValue(order.symbol, (quote) => quote.isOutdated);

  useEffect(() => onProfitChange?.(order.orderId, profit), [order, profit, onProfitChange]);

  const isProfit = profit > 0;
  const text = profit === 0 ? NO_FIGURE : `${isProfit ? "+" : ""}${kSeparator(profit, 2)}`;
  return (
    <BaseProfitLossText
      size={size * Math.min(1, LONGEST_AT_FULL_SIZE / text.length)}
      isProfit={isProfit}
      style={isOutdated && styles.outdated}
    >
      {text}
    </BaseProfitLossText>
  );
});

function BaseProfitLossText({
  size,
  isProfit,
  style,
  ...rest
}: AndroidTextProps & { size: number; isProfit: boolean }) {
  const styles = useStyles();
  const color = isProfit ? styles.profit : styles.loss;
  return (
    <AndroidText {...rest} style={[styles.figure, color, { fontSize: convertSize(size) }, style]} />
  );
}

const useStyles = createStyles(({ colors }) => ({
  figure: { fontWeight: "500", fontVariant: ["tabular-nums"] },
  profit: { color: colors.pnl.green },
  loss: { color: colors.pnl.red },
  outdated: { color: colors.text[1] },
}));

import { memo } from "react";
import { Text } from "react-native";

import { convertSize } from "../core/device";
import { calculatePriceDifference } from "../model/symbol";
import type { SymbolListItem } from "../model/symbol";
import { getNumberText } from "../ui/numberText";
import { createStyles } from "../ui/styles";
import { useQuoteValue } from "./quotes";
import type { LiveQuote } from "./quotes";

interface SymbolRowSelectorPricesProps {
  symbol: SymbolListItem;
  /** Last price and the day's change, in place of both sides and their spread. */
  simple?: boolean;
  /** Whether the screen has focus: without it no prices come. */
  focused: boolean;
}

/**
 * The price cells of a row. Each is a single text of a fixed width that listens for itself: the row
 * doesn't render when a price comes, and its neighbours keep their places.
 */
export const SymbolRowSelectorPrices = memo(function SymbolRowSelectorPrices({
  symbol,
  simple = false,
  focused,
}: SymbolRowSelectorPricesProps) {
  const Cells = simple ? SimplePrices : FullPrices;
  return <Cells symbol={symbol} focused={focused} />;
});

type CellsProps = Omit<SymbolRowSelectorPricesProps, "simple">;

const priceText = (value: number | null | undefined, decimals: number) =>
  getNumberText({ value: value ?? undefined, decimals, showNumericSymbol: true }).text;

function SimplePrices({ symbol, focused }: CellsProps) {
  const { bid, open, decimal } = symbol;
  const percentageOf = ({ liveSell = bid ?? undefined }: LiveQuote) =>
    liveSell === undefined || open == null
      ? undefined
      : calculatePriceDifference({ openPrice: open, currentPrice: liveSell }).percentageDifference;
  return (
    <>
      <PriceCell
        symbol={symbol.symbol}
        focused={focused}
        write={({ liveSell }) => priceText(liveSell ?? bid, decimal)}
      />
      <PriceCell
        symbol={symbol.symbol}
        focused={focused}
        colourOf={(quote) => {
          const percentage = percentageOf(quote);
          if (percentage === undefined || !Number.isFinite(percentage)) return undefined;
          return percentage >= 0 ? "profit" : "loss";
        }}
        write={(quote) =>
          getNumberText({
            value: percentageOf(quote),
            showNumericSymbol: true,
            showPlusIfProfit: true,
            showPercentageSymbol: true,
          }).text
        }
      />
    </>
  );
}

function FullPrices({ symbol, focused }: CellsProps) {
  const { ask, bid, decimal } = symbol;
  const spread = ask == null || bid == null ? undefined : ask - bid;
  return (
    <>
      <PriceCell
        symbol={symbol.symbol}
        focused={focused}
        colourOf={() => "loss"}
        write={({ liveSell }) => priceText(liveSell ?? bid, decimal)}
      />
      <PriceCell
        symbol={symbol.symbol}
        focused={focused}
        colourOf={() => "profit"}
        write={({ liveBuy }) => priceText(liveBuy ?? ask, decimal)}
      />
      <PriceCell
        symbol={symbol.symbol}
        focused={focused}
        write={({ liveSpread }) =>
          getNumberText({ value: liveSpread ?? spread, decimals: decimal }).text
        }
      />
    </>
  );
}

type Colour = "profit" | "loss" | "outdated" | undefined;

interface PriceCellProps {
  symbol: string;
  focused: boolean;
  write: (quote: LiveQuote) => string;
  colourOf?: (quote: LiveQuote) => Colour;
}

/** A plain text with all of its style in one record: this is what renders hundreds of times a minute. */
function PriceCell({ symbol, focused, write, colourOf }: PriceCellProps) {
  const styles = useStyles();
  const text = useQuoteValue(symbol, write, focused);
  const colour = useQuoteValue<Colour>(
    symbol,
    (quote) => (quote.isOutdated ? "outdated" : colourOf?.(quote)),
    focused,
  );
  return (
    <Text allowFontScaling={false} style={styles[colour ?? "plain"]}>
      {text}
    </Text>
  );
}

const useStyles = createStyles(({ colors, font }) => {
  const cell = {
    flex: 1,
    textAlign: "right",
    fontFamily: font.DEFAULT_ANDROID_FONT_FAMILY_MEDIUM,
    fontSize: convertSize(14),
    fontWeight: "500",
    fontVariant: ["tabular-nums"],
    letterSpacing: -0.3,
  } as const;
  return {
    plain: { ...cell, color: colors.text[0] },
    profit: { ...cell, color: colors.pnl.green },
    loss: { ...cell, color: colors.pnl.red },
    outdated: { ...cell, color: colors.text[1] },
  };
});

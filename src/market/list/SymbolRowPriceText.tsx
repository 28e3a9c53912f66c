import { useMemo } from "react";
import { Text } from "react-native";

import { convertSize } from "../../core/device";
import { toLineEnd } from "../../platform/textAlignment";
import { createStyles } from "../../ui/styles";
import { textStyles } from "../../ui/text/textStyles";
import { useQuoteValue } from "../prices/quotes";
import type { LiveQuote } from "../prices/quotes";

/** Loss and profit, or neither. */
export type PriceTone = "red" | "green" | "plain";

interface SymbolRowPriceTextProps {
  symbol: string;
  /** Keep it the same from render to render. */
  textOf: (quote: LiveQuote) => string;
  toneOf: (text: string) => PriceTone;
  /** Characters that the column holds at full size. A comma or a point is half as wide as a digit. */
  maxLength?: number;
  /** No for a row that isn't shown: it doesn't listen. */
  focused: boolean;
}

/**
 * A live figure at the end of a row. Its place is its column's, whatever it says, and a new price
 * renders nothing but the characters: this happens hundreds of times a minute.
 */
export function SymbolRowPriceText({
  symbol,
  textOf,
  toneOf,
  maxLength = 10,
  focused,
}: SymbolRowPriceTextProps) {
  const styles = useStyles();
  const figure = useMemo(() => onceForEachQuote(textOf), [textOf]);
  const tone = useQuoteValue(
    symbol,
    // The market may have moved since.
    (quote) => (quote.isOutdated ? "outdated" : toneOf(figure(quote))),
    focused,
  );
  const length = useQuoteValue(symbol, (quote) => lengthOf(figure(quote), maxLength), focused);
  return (
    // Not held to one line: a figure that's cut off is a wrong figure, and the cutting costs.
    <Text allowFontScaling={false} style={[styles[tone], length && styles[length], toLineEnd()]}>
      <Figure symbol={symbol} textOf={figure} focused={focused} />
    </Text>
  );
}

function lengthOf(figure: string, maxLength: number) {
  const length = figure.length - figure.replace(/[^,.]/g, "").length / 2;
  if (length <= maxLength) return undefined;
  return length <= maxLength + 1.5 ? "long" : "longest";
}

interface FigureProps {
  symbol: string;
  textOf: (quote: LiveQuote) => string;
  focused: boolean;
}

const Figure = ({ symbol, textOf, focused }: FigureProps) => useQuoteValue(symbol, textOf, focused);

/** React asks several times for what it shows. */
function onceForEachQuote(textOf: (quote: LiveQuote) => string) {
  let last: LiveQuote | undefined;
  let text = "";
  return (quote: LiveQuote) => {
    if (quote !== last) text = textOf(quote);
    last = quote;
    return text;
  };
}

const useStyles = createStyles(({ colors, font }) => {
  const price = {
    flex: 1,
    fontFamily: font.DEFAULT_ANDROID_FONT_FAMILY_MEDIUM,
    ...textStyles.body,
    fontWeight: "500",
    fontVariant: ["tabular-nums"],
    letterSpacing: -0.3,
  } as const;
  return {
    plain: { ...price, color: colors.text[0] },
    red: { ...price, color: colors.pnl.red },
    green: { ...price, color: colors.pnl.green },
    outdated: { ...price, color: colors.text[1] },
    long: { ...textStyles.caption },
    longest: { fontSize: convertSize(9.5) },
  };
});

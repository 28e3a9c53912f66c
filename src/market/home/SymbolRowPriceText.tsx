import { Text } from "react-native";

import { convertSize } from "../../core/device";
import { toLineEnd } from "../../platform/textAlignment";
import { createStyles } from "../../ui/styles";

/** Loss and profit, or that the price may have moved since. */
export type PriceTone = "red" | "green" | "outdated" | "plain";

interface SymbolRowPriceTextProps {
  tone?: PriceTone;
  /** Digits and signs that the column holds at full size. */
  room?: number;
  children: string;
}

/**
 * A live figure at the end of a row. It's one plain text of its column's width, whatever it says: this
 * is what renders hundreds of times a minute.
 */
export function SymbolRowPriceText({
  tone = "plain",
  room = 11,
  children,
}: SymbolRowPriceTextProps) {
  const styles = useStyles();
  const length = lengthOf(children, room);
  return (
    <Text
      numberOfLines={1}
      allowFontScaling={false}
      // A figure that's cut off is a wrong figure.
      style={[styles[tone], length && styles[length], toLineEnd()]}
    >
      {children}
    </Text>
  );
}

function lengthOf({ length }: string, room: number) {
  if (length <= room) return undefined;
  return length <= room + 2 ? "long" : "longest";
}

const useStyles = createStyles(({ colors, font }) => {
  const price = {
    flex: 1,
    fontFamily: font.DEFAULT_ANDROID_FONT_FAMILY_MEDIUM,
    fontSize: convertSize(14),
    fontWeight: "500",
    fontVariant: ["tabular-nums"],
    letterSpacing: -0.3,
  } as const;
  return {
    plain: { ...price, color: colors.text[0] },
    red: { ...price, color: colors.pnl.red },
    green: { ...price, color: colors.pnl.green },
    outdated: { ...price, color: colors.text[1] },
    long: { fontSize: convertSize(12) },
    longest: { fontSize: convertSize(9.5) },
  };
});

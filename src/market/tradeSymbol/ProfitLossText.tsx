import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTheme } from "../../core/theme/theme";
import { MaterialIconsIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { FormattedNumberText } from "../../ui/text/FormattedNumberText";

interface ProfitLossTextProps {
  /** Without it there's neither colour nor arrow. */
  liveSell?: number;
  decimals: number;
  /** Colours the price by its last move and adds an arrow. */
  priceGained?: boolean;
  /** The colour where the last move doesn't count. */
  symbolPriceAsGreen?: boolean;
  /** The price may have moved since. */
  isOutdated: boolean;
  /** In design units. */
  fontSize?: number;
  testID?: string;
}

/** A price in large digits. */
export function ProfitLossText({
  liveSell,
  decimals,
  priceGained,
  symbolPriceAsGreen,
  isOutdated,
  fontSize = 24,
  testID,
}: ProfitLossTextProps) {
  const styles = useStyles();
  const { pnl } = useTheme().theme.colors;
  const hasArrow = priceGained !== undefined && liveSell !== undefined && !isOutdated;
  return (
    <View style={styles.line}>
      <FormattedNumberText
        testID={testID}
        value={liveSell}
        decimals={decimals}
        displayAsProfit={priceGained ?? symbolPriceAsGreen}
        showProfitOrLossColor={!isOutdated}
        style={[styles.price, { fontSize: convertSize(fontSize) }, isOutdated && styles.outdated]}
      />
      {hasArrow && (
        <MaterialIconsIcon
          name={priceGained ? "arrow-drop-up" : "arrow-drop-down"}
          size={24}
          color={priceGained ? pnl.green : pnl.red}
        />
      )}
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  line: { flexDirection: "row", alignItems: "flex-end" },
  price: { fontWeight: "500" },
  outdated: { color: colors.text[1] },
}));

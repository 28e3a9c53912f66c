import { StyleSheet } from "react-native";

import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import {
  SIGNAL_MARKET_WIDTH_PERCENTAGE,
  SIGNAL_STATUS_WIDTH_PERCENTAGE,
  SymbolColumnItem,
  SymbolColumnMarket,
  SymbolColumns,
  SymbolColumnText,
} from "../../../market/list/SymbolColumns";
import { toLineEnd } from "../../../platform/textAlignment";
import { textStyles } from "../../../ui/text/textStyles";

export function SignalOptionsColumns() {
  const { t } = useTranslation();
  return (
    <SymbolColumns style={styles.headings}>
      <SymbolColumnMarket widthPercentage={SIGNAL_MARKET_WIDTH_PERCENTAGE}>
        <SymbolColumnText style={styles.label}>{t("Markets")}</SymbolColumnText>
      </SymbolColumnMarket>
      <SymbolColumnItem widthPercentage={SIGNAL_STATUS_WIDTH_PERCENTAGE} align="left">
        <SymbolColumnText style={styles.label}>
          {`${t("Status")} / ${t("Confidence")}`}
        </SymbolColumnText>
      </SymbolColumnItem>
      {[t("Modified"), t("Published")].map((label, column) => (
        <SymbolColumnItem key={column}>
          <SymbolColumnText style={[styles.label, toLineEnd()]}>{label}</SymbolColumnText>
        </SymbolColumnItem>
      ))}
    </SymbolColumns>
  );
}

const styles = StyleSheet.create({
  headings: { paddingVertical: convertSize(5) },
  label: { flexShrink: 1, ...textStyles.micro },
});

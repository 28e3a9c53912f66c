import { View } from "react-native";

import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import { DATETIME_SECONDS_FORMAT } from "../../../core/time/dates";
import { kSeparator } from "../../../model/number";
import type { SignalDetail } from "../../../model/signal";
import type { SymbolDetails } from "../../../model/symbol";
import { toLineEnd } from "../../../platform/textAlignment";
import { createStyles } from "../../../ui/styles";
import { AndroidText } from "../../../ui/text/AndroidText";
import { textStyles } from "../../../ui/text/textStyles";
import {
  SignalActionText,
  SignalConfidenceText,
  SignalDate,
  SignalDirectionText,
  SignalStatusText,
} from "../signalTexts";
import { LabelledValue } from "./LabelledValue";
import { SignalScreenAnalysisActions } from "./SignalScreenAnalysisActions";

export interface AnalysisProps {
  symbolDetails: SymbolDetails;
  signalDetails: SignalDetail;
}

export function SignalDetailsScreenAnalysis(props: AnalysisProps) {
  const styles = useStyles();
  return (
    <View style={styles.analysis}>
      <Heading {...props} />
      <Predictions {...props} />
      <Phrases {...props} />
      <Trends {...props} />
      <SignalScreenAnalysisActions {...props} />
    </View>
  );
}

function Heading({ symbolDetails: { symbol, description }, signalDetails }: AnalysisProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const date = signalDetails.modifiedDate || signalDetails.publishedDate;
  return (
    <View style={styles.heading}>
      <View style={styles.stretched}>
        <AndroidText role="heading" style={styles.title}>
          {t("Trade Analysis")}
        </AndroidText>
        <AndroidText numberOfLines={1} style={styles.label}>
          {`${symbol} ${description ?? ""}`}
        </AndroidText>
      </View>
      <View style={styles.modified}>
        <AndroidText style={[styles.label, toLineEnd()]}>
          {`${t("Last Modified")} (${t("Local Time")})`}
        </AndroidText>
        <SignalDate date={date} format={DATETIME_SECONDS_FORMAT} />
      </View>
    </View>
  );
}

function Predictions({ signalDetails }: AnalysisProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.predictions}>
      <LabelledValue label={t("Action")}>
        <SignalActionText value={signalDetails.action} centered />
      </LabelledValue>
      <LabelledValue label={t("Order Status")}>
        <SignalStatusText value={signalDetails.status} centered />
      </LabelledValue>
      <LabelledValue label={t("Direction")}>
        <SignalDirectionText value={signalDetails.direction} centered />
      </LabelledValue>
      <LabelledValue label={t("Confidence")}>
        <SignalConfidenceText confidence={signalDetails.confidence} />
      </LabelledValue>
    </View>
  );
}

function Phrases({ signalDetails: { phrase = [] } }: AnalysisProps) {
  const styles = useStyles();
  if (phrase.length === 0) return null;
  return (
    <View style={styles.phrases}>
      {phrase.map((sentence, index) => (
        <View key={index} style={styles.phrase}>
          <AndroidText style={styles.text}>-</AndroidText>
          <AndroidText style={[styles.text, styles.stretched]}>{sentence}</AndroidText>
        </View>
      ))}
    </View>
  );
}

function Trends({ symbolDetails: { decimal }, signalDetails: signal }: AnalysisProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const column = (name: string, levels: (number | undefined)[]) => (
    <View style={styles.levels}>
      {levels.map((level, index) => (
        <View key={index} style={styles.level}>
          <AndroidText
            style={[styles.label, styles.stretched]}
          >{`${name} ${index + 1}`}</AndroidText>
          <AndroidText style={styles.figure}>{kSeparator(level, decimal)}</AndroidText>
        </View>
      ))}
    </View>
  );
  return (
    <View style={styles.table}>
      {column(t("Resistance"), [signal.resistance1, signal.resistance2, signal.resistance3])}
      <View style={styles.rule} />
      {column(t("Support"), [signal.support1, signal.support2, signal.support3])}
    </View>
  );
}

const useStyles = createStyles(({ colors, sizes }) => ({
  analysis: {
    gap: convertSize(16),
    padding: sizes.mobile.basePaddingStart,
    borderTopWidth: 1,
    borderTopColor: colors.border[0],
  },
  stretched: { flex: 1 },
  heading: { flexDirection: "row", alignItems: "flex-end", gap: convertSize(12) },
  title: { ...textStyles.subtitle, fontWeight: "500" },
  modified: { maxWidth: "55%", alignItems: "flex-end" },
  label: { color: colors.text[1], ...textStyles.caption },
  predictions: { flexDirection: "row", gap: convertSize(2) },
  phrases: { gap: convertSize(4) },
  phrase: { flexDirection: "row", gap: convertSize(6) },
  text: { ...textStyles.bodySmall },
  table: {
    flexDirection: "row",
    borderWidth: 1,
    borderRadius: convertSize(4),
    borderColor: colors.border[0],
  },
  rule: { width: 1, backgroundColor: colors.border[0] },
  levels: { flex: 1, gap: convertSize(8), padding: convertSize(10) },
  level: { flexDirection: "row", alignItems: "center", gap: convertSize(4) },
  figure: { ...textStyles.caption, fontVariant: ["tabular-nums"] },
}));

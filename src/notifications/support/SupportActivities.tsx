import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import type { SupportTicketActivity } from "../../model/support";
import { EmptyDescription } from "../../ui/lists/EmptyDescription";
import { Loader } from "../../ui/loading/Loader";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

export function SupportActivities({
  selectedTicketActivities: activities = [],
  loading,
}: {
  selectedTicketActivities?: readonly SupportTicketActivity[];
  loading: boolean;
}) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View>
      <AndroidText role="heading" style={styles.heading}>
        {t("Activities")}
      </AndroidText>
      <ActivityRow />
      {activities.length === 0 && (
        <View style={styles.none}>{loading ? <Loader size={26} /> : <EmptyDescription />}</View>
      )}
      {activities.map((activity, index) => (
        <ActivityRow key={index} ticketActivity={activity} />
      ))}
    </View>
  );
}

/** A row with an activity. Without `ticketActivity`, it shows the column headings. */
function ActivityRow({ ticketActivity }: { ticketActivity?: SupportTicketActivity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { date, remark } = ticketActivity ?? { date: t("Date & Time"), remark: t("Remarks") };
  const textStyle = [styles.text, !ticketActivity && styles.title];
  return (
    <View style={[styles.row, !ticketActivity && styles.titles]}>
      <View style={styles.date}>
        <AndroidText style={textStyle}>{date}</AndroidText>
      </View>
      <View style={styles.remark}>
        <AndroidText style={textStyle}>{remark}</AndroidText>
      </View>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  heading: {
    alignSelf: "flex-start",
    marginBottom: convertSize(8),
    ...textStyles.body,
    fontWeight: "bold",
  },
  row: { flexDirection: "row", justifyContent: "space-between", padding: convertSize(8) },
  titles: { backgroundColor: colors.background[1] },
  none: { height: convertSize(56) },
  date: { width: "40%", flexDirection: "row" },
  remark: { width: "55%", flexDirection: "row" },
  text: { flexShrink: 1, minWidth: 0, ...textStyles.footnote },
  title: { color: colors.text[2] },
}));

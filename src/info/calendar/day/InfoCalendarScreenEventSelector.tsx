import { memo } from "react";
import { View } from "react-native";

import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import { getUTCOffsetDateTime } from "../../../core/time/dates";
import type { CalendarEvent } from "../../../model/calendar";
import { CustomTouchableOpacity } from "../../../ui/buttons/CustomTouchableOpacity";
import { MaterialIconsIcon } from "../../../ui/Icon";
import { createStyles } from "../../../ui/styles";
import { AndroidText } from "../../../ui/text/AndroidText";
import { textStyles } from "../../../ui/text/textStyles";
import { calendarService } from "../calendar";
import { CalendarEventSelectorCountryFlag } from "../CountryFlag";
import { calendarOneOffNotificationService } from "../reminders/oneOffReminder";

const CALENDAR_EVENT_PREVIEW_HEIGHT = convertSize(60);
const CALENDAR_EVENT_ITEM_HORIZONTAL_PADDING = convertSize(12);

interface RowProps {
  event: CalendarEvent;
  /** The UTC offset of the displayed times, in hours. */
  offset: number;
  hasBegun: boolean;
}

export const InfoCalendarScreenEventSelector = memo(function InfoCalendarScreenEventSelector({
  event,
  offset,
  hasBegun,
}: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { name, dateUtc, countryCode, isNotify = false } = event;
  return (
    <View style={[styles.row, hasBegun && styles.begun]}>
      <CustomTouchableOpacity
        role="checkbox"
        aria-label={[t("One-off Notification"), name].filter(Boolean).join(": ")}
        aria-checked={isNotify}
        disabled={hasBegun}
        style={styles.bell}
        onPress={() => calendarOneOffNotificationService.setSelectedEvent(event)}
      >
        <MaterialIconsIcon
          name={isNotify ? "notifications" : "notifications-none"}
          style={isNotify ? styles.accent : styles.quiet}
        />
      </CustomTouchableOpacity>
      <AndroidText style={styles.time}>
        {getUTCOffsetDateTime({ input: dateUtc, utcOffset: offset }).format("HH:mm")}
      </AndroidText>
      <View style={styles.country}>
        <CalendarEventSelectorCountryFlag countryCode={countryCode} />
      </View>
      <CustomTouchableOpacity
        aria-haspopup="dialog"
        style={styles.opener}
        onPress={() => calendarService.setSelectedEvent(event)}
      >
        <AndroidText numberOfLines={1} style={styles.name}>
          {name}
        </AndroidText>
        <MaterialIconsIcon name="arrow-drop-down" style={styles.quiet} />
      </CustomTouchableOpacity>
    </View>
  );
});

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  row: {
    height: CALENDAR_EVENT_PREVIEW_HEIGHT,
    flexDirection: "row",
    alignItems: "center",
    borderTopWidth: 1,
    borderTopColor: colors.border[0],
  },
  begun: { opacity: 0.3 },
  bell: {
    alignSelf: "stretch",
    justifyContent: "center",
    paddingStart: mobile.basePaddingStart,
    paddingEnd: CALENDAR_EVENT_ITEM_HORIZONTAL_PADDING,
  },
  time: {
    ...textStyles.bodySmall,
    fontVariant: ["tabular-nums"],
    marginEnd: CALENDAR_EVENT_ITEM_HORIZONTAL_PADDING,
  },
  country: { minWidth: convertSize(50), marginEnd: CALENDAR_EVENT_ITEM_HORIZONTAL_PADDING },
  opener: {
    flex: 1,
    alignSelf: "stretch",
    flexDirection: "row",
    alignItems: "center",
    paddingEnd: mobile.basePaddingEnd,
  },
  name: { flex: 1, ...textStyles.bodySmall },
  accent: { color: colors.primary },
  quiet: { color: colors.text[2] },
}));

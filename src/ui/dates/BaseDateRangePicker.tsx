import { useState } from "react";
import { View } from "react-native";

import { getEndOfDayTimestamp, getStartOfDayTimestamp } from "../../core/time/dates";
import { convertSize } from "../../core/device";
import { t } from "../../core/language/translation";
import { withinLimits } from "../../platform/dateWheel";
import { AndroidText } from "../text/AndroidText";
import { BaseDatePickerSelector } from "./BaseDatePickerSelector";
import type { EDatePickerType } from "./datePickerTypes";
import { EBottomSheetType, ModalBottomSheet } from "../sheets/ModalBottomSheet";
import { createStyles } from "../styles";
import { ThemedDateWheel } from "./ThemedDateWheel";
import { fromReading, toReading } from "./wallClock";
import { textStyles } from "../text/textStyles";

export interface DateRange {
  from: Date;
  to: Date;
}

export interface BaseDateRangePickerProps {
  value: DateRange;
  datePickerType?: EDatePickerType;
  /** The earliest day to start on. */
  minDate?: Date;
  /** The last day to end on; today if not given. */
  maxDate?: Date;
  onChange?: (range: DateRange) => void;
}

/** Whole days from a first to a last, picked in one sheet and taken over with "CONFIRM". */
export function BaseDateRangePicker({
  value,
  datePickerType,
  minDate,
  maxDate,
  onChange,
}: BaseDateRangePickerProps) {
  const styles = useStyles();
  const [edited, setEdited] = useState<keyof DateRange>();
  const [pending, setPending] = useState(value);

  // While the sheet is closed, the pending range is the owner's, which presets may change.
  const owners = `${value.from.getTime()} ${value.to.getTime()}`;
  const [followed, setFollowed] = useState(owners);
  if (edited === undefined && owners !== followed) {
    setFollowed(owners);
    setPending(value);
  }

  const end = edited ?? "from";
  const limits =
    end === "to"
      ? { earliest: toReading(pending.from), latest: toReading(maxDate) }
      : { earliest: minDate && toReading(minDate), latest: toReading(pending.to) };

  const turn = (reading: Date) => {
    const day = fromReading(reading);
    setPending(
      end === "to"
        ? { ...pending, to: getEndOfDayTimestamp(day) }
        : { ...pending, from: getStartOfDayTimestamp(day) },
    );
  };

  return (
    <>
      <View style={styles.row}>
        <BaseDatePickerSelector
          value={value.from}
          datePickerType={datePickerType}
          onPress={() => setEdited("from")}
        />
        <AndroidText style={styles.to}>{t("To")}</AndroidText>
        <BaseDatePickerSelector
          value={value.to}
          datePickerType={datePickerType}
          onPress={() => setEdited("to")}
        />
      </View>
      <ModalBottomSheet
        type={EBottomSheetType.CONFIRMATION}
        title={end === "to" ? t("Select end date") : t("Select start date")}
        visible={edited !== undefined}
        onClose={(cancelled) => {
          setEdited(undefined);
          if (cancelled) setPending(value);
        }}
        onConfirm={() => onChange?.(pending)}
      >
        <View style={[styles.row, styles.sheetRow]}>
          <BaseDatePickerSelector
            height={34}
            stretch
            showIcon={false}
            highlight={end === "from"}
            value={pending.from}
            datePickerType={datePickerType}
            onPress={() => setEdited("from")}
          />
          <AndroidText style={styles.to}>{t("To")}</AndroidText>
          <BaseDatePickerSelector
            height={34}
            stretch
            showIcon={false}
            highlight={end === "to"}
            value={pending.to}
            datePickerType={datePickerType}
            onPress={() => setEdited("to")}
          />
        </View>
        <ThemedDateWheel
          {...limits}
          key={end}
          reading={withinLimits(toReading(pending[end]), limits)}
          mode="date"
          onChange={turn}
        />
      </ModalBottomSheet>
    </>
  );
}

const useStyles = createStyles(({ sizes: { mobile } }) => ({
  row: { flexDirection: "row", alignItems: "center" },
  sheetRow: {
    paddingTop: convertSize(20),
    paddingStart: mobile.basePaddingStart,
    paddingEnd: mobile.basePaddingEnd,
  },
  to: { marginHorizontal: convertSize(10), ...textStyles.caption },
}));

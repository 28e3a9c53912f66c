import { useState } from "react";

import { withinLimits } from "../../platform/dateWheel";
import { EBottomSheetType, ModalBottomSheet } from "../sheets/ModalBottomSheet";
import { BaseDatePickerSelector } from "./BaseDatePickerSelector";
import type { BaseDatePickerSelectorProps } from "./BaseDatePickerSelector";
import { EDatePickerMode, getDatePickerTitle } from "./datePickerTypes";
import { ThemedDateWheel } from "./ThemedDateWheel";
import { fromReading, toReading } from "./wallClock";

export { EDatePickerMode, EDatePickerType } from "./datePickerTypes";

export interface DatePickerProps extends Pick<
  BaseDatePickerSelectorProps,
  "value" | "mode" | "datePickerType" | "iconAlignEnd" | "stretch" | "testID"
> {
  /** The limits count for their whole day. */
  minDate?: Date;
  maxDate?: Date;
  /** At each opening, for an owner whose limits move with the time. */
  updateMinMaxDate?: () => void;
  /** Field and wheel read the clock at this offset; without it the device's own. */
  timezoneOffset?: number;
  onChange?: (date: Date) => void;
  /** Before the sheet opens. */
  onToggleOn?: () => void;
}

/** A date or a time, picked in a sheet and taken over with "CONFIRM". */
export function DatePicker({
  value,
  mode = EDatePickerMode.DATE,
  minDate,
  maxDate,
  updateMinMaxDate,
  timezoneOffset,
  onChange,
  onToggleOn,
  ...field
}: DatePickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [openedAt, setOpenedAt] = useState<Date>();
  /** What the wheel was turned to; nothing until then. */
  const [turned, setTurned] = useState<Date>();

  // Owners may make a new date object at each render: only another moment counts as a change.
  const shownValue = [value?.getTime(), field.datePickerType].join();
  const [followed, setFollowed] = useState(shownValue);
  if (shownValue !== followed) {
    setFollowed(shownValue);
    setTurned(undefined);
  }

  const limits = {
    earliest: minDate && toReading(minDate, timezoneOffset),
    latest: maxDate && toReading(maxDate, timezoneOffset),
  };
  const reading = withinLimits(turned ?? toReading(value ?? openedAt, timezoneOffset), limits);

  return (
    <>
      <BaseDatePickerSelector
        {...field}
        value={value}
        mode={mode}
        timezoneOffset={timezoneOffset}
        onPress={() => {
          onToggleOn?.();
          updateMinMaxDate?.();
          setOpenedAt(new Date());
          setTurned(undefined);
          setIsOpen(true);
        }}
      />
      <ModalBottomSheet
        type={EBottomSheetType.CONFIRMATION}
        title={getDatePickerTitle(mode)}
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        onConfirm={() => onChange?.(fromReading(reading, timezoneOffset))}
      >
        <ThemedDateWheel {...limits} reading={reading} mode={mode} onChange={setTurned} />
      </ModalBottomSheet>
    </>
  );
}

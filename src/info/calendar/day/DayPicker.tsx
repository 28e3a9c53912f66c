import { DAY_MS } from "../../../model/calendar";
import { DatePicker, EDatePickerType } from "../../../ui/dates/DatePicker";
import { calendarService } from "../calendar";

/** The wheel keeps the time of day that it's given, so a picked day is selected by its noon too. */
export function DayPicker({ selectedDate, offset }: { selectedDate: Date; offset: number }) {
  const noon = new Date(calendarService.getStartOfDay(selectedDate) + DAY_MS / 2);
  return (
    <DatePicker
      datePickerType={EDatePickerType.GMT}
      value={noon}
      timezoneOffset={offset}
      onChange={(date) => void calendarService.setSelectedDate(date)}
    />
  );
}

import { useState } from "react";

import { BaseDateRangePicker } from "../dates/BaseDateRangePicker";
import { DatePicker, EDatePickerMode, EDatePickerType } from "../dates/DatePicker";
import { Row, Section } from "./Section";

const DAY = new Date(2024, 2, 5, 9, 5);

export function Dates() {
  const [moment, setMoment] = useState(DAY);
  const [range, setRange] = useState({ from: DAY, to: new Date(2024, 3, 5) });
  return (
    <Section name="Dates">
      <Row>
        <DatePicker value={moment} onChange={setMoment} />
        <DatePicker
          value={moment}
          datePickerType={EDatePickerType.GMT}
          timezoneOffset={8}
          onChange={setMoment}
        />
      </Row>
      <Row>
        <DatePicker
          stretch
          iconAlignEnd
          value={moment}
          datePickerType={EDatePickerType.DATE}
          onChange={setMoment}
        />
        <DatePicker
          stretch
          iconAlignEnd
          value={moment}
          mode={EDatePickerMode.TIME}
          datePickerType={EDatePickerType.TIME}
          onChange={setMoment}
        />
      </Row>
      <BaseDateRangePicker
        value={range}
        datePickerType={EDatePickerType.DATE}
        onChange={setRange}
      />
    </Section>
  );
}

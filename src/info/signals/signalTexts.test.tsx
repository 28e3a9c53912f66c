import { render, screen } from "@testing-library/react";

import { SignalDate } from "./signalTexts";

test("a time of today becomes a day tomorrow", () => {
  const noon = new Date(2030, 0, 7, 12).getTime();
  jest.useFakeTimers({ now: noon });
  const { rerender } = render(<SignalDate date={noon} />);
  expect(screen.getByText("12:00")).toBeTruthy();
  jest.setSystemTime(noon + 24 * 3_600_000);
  rerender(<SignalDate date={noon} />);
  expect(screen.getByText("Jan 07")).toBeTruthy();
});

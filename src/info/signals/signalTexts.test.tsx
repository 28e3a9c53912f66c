import { act, render, screen } from "@testing-library/react";

import { answerWith } from "../../../scripts/jest/answers";
import { inTimeZone } from "../../../scripts/jest/timeZone";
import { signalsService } from "./signals";
import { SignalDate } from "./signalTexts";

const travelTo = inTimeZone("Europe/Berlin");

test("a signal's time is in the device's time zone and becomes a date the next day, even if the list hasn't changed", async () => {
  const noon = Date.parse("2030-01-07T11:00Z");
  jest.useFakeTimers({ now: noon, doNotFake: ["queueMicrotask"] });
  const readList = () => {
    answerWith("/api/plugin/v1/signals", {
      code: "200",
      result: [{ id: "1", modifiedDate: noon }],
    });
    return act(() => signalsService.refreshAllSignals());
  };
  await readList();
  render(<SignalDate date={noon} />);
  expect(screen.getByText("12:00")).toBeTruthy();
  travelTo("Asia/Dubai");
  await readList();
  expect(screen.getByText("15:00")).toBeTruthy();
  jest.setSystemTime(noon + 24 * 3_600_000);
  await readList();
  expect(screen.getByText("Jan 07")).toBeTruthy();
});

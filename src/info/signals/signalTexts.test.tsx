import { act, render, screen } from "@testing-library/react";

import { answerWith } from "../../../scripts/jest/answers";
import { signalsService } from "./signals";
import { SignalDate } from "./signalTexts";

test("a time of today becomes a day tomorrow, also if the list has nothing new then", async () => {
  const noon = new Date(2030, 0, 7, 12).getTime();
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
  jest.setSystemTime(noon + 24 * 3_600_000);
  await readList();
  expect(screen.getByText("Jan 07")).toBeTruthy();
});

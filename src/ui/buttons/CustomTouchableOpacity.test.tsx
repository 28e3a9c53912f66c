import { act, fireEvent, render, screen } from "@testing-library/react";

import { CustomTouchableOpacity } from "./CustomTouchableOpacity";

test("a click on a row counts, even if the mouse moves a little", () => {
  jest.useFakeTimers();
  const press = jest.fn();
  render(<CustomTouchableOpacity ignoresSwipe onPress={press} />);
  const row = screen.getByRole("button");
  fireEvent.mouseDown(row, { clientX: 50, clientY: 400 });
  fireEvent.mouseMove(row, { clientX: 51, clientY: 400 });
  act(() => jest.advanceTimersByTime(90));
  const end = { clientX: 51, clientY: 400 };
  fireEvent.mouseUp(row, end);
  fireEvent.click(row, end);
  expect(press).toHaveBeenCalledTimes(1);
});

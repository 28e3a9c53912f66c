import { fireEvent, render, screen } from "@testing-library/react";

import { Tabs } from "./Tabs";

const options = [
  { value: 1, label: "Open Positions" },
  { value: 2, label: () => "Pending Orders" },
  { value: 3, label: "History", hidden: true },
];

test.each([
  ["isn't called for the selected tab", 1, false, "Open Positions", []],
  ["is called for the selected tab if `enableReselect` is true", 1, true, "Open Positions", [[1]]],
  ["is called for another tab", 1, false, "Pending Orders", [[2]]],
  ["is called for any tab if none is selected", undefined, false, "Open Positions", [[1]]],
])("when a tab is pressed, `onChange` %s", (_case, value, enableReselect, name, calls) => {
  const onChange = jest.fn();
  render(<Tabs {...{ options, value, enableReselect, onChange }} />);
  fireEvent.click(screen.getByRole("tab", { name }));
  expect(onChange.mock.calls).toEqual(calls);
  expect(screen.getAllByRole("tab")).toHaveLength(2);
});

import { fireEvent, render, screen } from "@testing-library/react";

import { Tabs } from "./Tabs";

const options = [
  { value: 1, label: "Open Positions" },
  { value: 2, label: () => "Pending Orders" },
  { value: 3, label: "History", hidden: true },
];

test.each([
  ["the selected tab isn't chosen again", 1, false, "Open Positions", []],
  ["unless its owner wants to hear of it", 1, true, "Open Positions", [[1]]],
  ["any other tab is chosen", 1, false, "Pending Orders", [[2]]],
  ["also while none is selected", undefined, false, "Open Positions", [[1]]],
])("%s", (_case, value, enableReselect, name, calls) => {
  const onChange = jest.fn();
  render(<Tabs {...{ options, value, enableReselect, onChange }} />);
  fireEvent.click(screen.getByRole("tab", { name }));
  expect(onChange.mock.calls).toEqual(calls);
  expect(screen.getAllByRole("tab")).toHaveLength(2);
});

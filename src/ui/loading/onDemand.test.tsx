import { fireEvent, render, screen } from "@testing-library/react";

import { onDemand } from "./onDemand";

test("a screen whose code doesn't come can be asked for again", async () => {
  const load = jest
    .fn()
    .mockRejectedValueOnce(new Error("No network"))
    .mockResolvedValue(() => "Positions");
  const Screen = onDemand(load);
  render(<Screen />);
  fireEvent.click(await screen.findByRole("button"));
  await screen.findByText("Positions");
  expect(load).toHaveBeenCalledTimes(2);
});

test("code that was fetched ahead shows at once", async () => {
  const Screen = onDemand(async () => () => "Positions");
  Screen.prepare();
  await Promise.resolve().then(() => {});
  await new Promise((resolve) => setTimeout(resolve));
  render(<Screen />);
  screen.getByText("Positions");
});

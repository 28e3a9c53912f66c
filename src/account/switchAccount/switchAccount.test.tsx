import { fireEvent, render, renderHook, screen } from "@testing-library/react";

import type { TradingAccount } from "../../model/session";
import { authService } from "../../session/auth";
import { endSession, startSession } from "../../session/testSession";
import { useAccountMainProductCode } from "./mainProductCode";
import { SwitchAccountAccountSelector } from "./SwitchAccountAccountSelector";

let accounts: TradingAccount[] = [];
beforeAll(async () => {
  await startSession();
  accounts = authService.context.userProfile?.tradingAccounts ?? [];
});
afterAll(() => endSession());

test("accounts with the same number on two back ends are told apart", () => {
  const [one, other] = accounts;
  if (!one || !other) throw new Error("Too few accounts");
  const twin: TradingAccount = { ...one, mainProductCode: "METATRADER4" };
  const { result } = renderHook(() => useAccountMainProductCode([one, twin, other]));
  expect([one, twin, other].map(result.current.getMainProductCode)).toEqual([
    "TS5",
    "TS4",
    undefined,
  ]);
});

test.each([
  ["the current one", { selected: true, canSwitch: true }, 0],
  ["one that is closed to the user", { selected: false, canSwitch: false }, 0],
  ["another", { selected: false, canSwitch: true }, 1],
])("a tap on %s switches %j %i times", (_, { selected, canSwitch }, times) => {
  const [account] = accounts;
  if (!account) throw new Error("No account");
  const onSelect = jest.fn();
  render(
    <SwitchAccountAccountSelector
      account={{ ...account, canSwitch }}
      selected={selected}
      onSelect={onSelect}
    />,
  );
  fireEvent.click(screen.getByRole("radio"));
  expect(onSelect).toHaveBeenCalledTimes(times);
});

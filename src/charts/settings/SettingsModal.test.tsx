import { renderHook } from "@testing-library/react";

import { failed, succeeded } from "../../core/api/result";
import type { Result } from "../../core/api/result";
import { setPortalContext } from "../../ui/alert";
import { openSettingsModal, useSave } from "./SettingsModal";

test.each([
  ["closes its modal", succeeded(), false, 1],
  ["that is refused closes it too", failed("Busy"), false, 1],
  ["that outlasts its modal leaves the next one alone", succeeded(), true, 0],
  ["that is refused after its modal has gone does so, too", failed("Busy"), true, 0],
])("a save %s", async (_, outcome, isReplaced, closings) => {
  const removeGate = jest.fn();
  setPortalContext({ gates: {}, teleport() {}, removeGate });
  openSettingsModal(<p />);
  const answer = Promise.withResolvers<Result>();
  const { result, unmount } = renderHook(() => useSave(() => answer.promise));
  const saving = result.current({}, "close");
  if (isReplaced) {
    openSettingsModal(<p />);
    unmount();
  }
  answer.resolve(outcome);
  await saving;
  expect(removeGate).toHaveBeenCalledTimes(closings);
});

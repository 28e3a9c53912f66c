import { renderHook } from "@testing-library/react";

import { succeeded } from "../../core/api/result";
import type { Result } from "../../core/api/result";
import { setPortalContext } from "../../ui/alert/portal";
import { useSave } from "./SettingsModal";

test.each([
  ["closes its modal", false, 1],
  ["that outlasts its modal leaves the dialog alone that has taken its place", true, 0],
])("a save %s", async (_, isReplaced, closings) => {
  const removeGate = jest.fn();
  setPortalContext({ gates: {}, teleport() {}, removeGate });
  const answer = Promise.withResolvers<Result>();
  const { result, unmount } = renderHook(() => useSave(() => answer.promise));
  const saving = result.current({}, "close");
  if (isReplaced) unmount();
  answer.resolve(succeeded());
  await saving;
  expect(removeGate).toHaveBeenCalledTimes(closings);
});

import { renderHook, waitFor } from "@testing-library/react";

import { holdAnswer } from "../../scripts/jest/answers";
import { watchRequests } from "../../scripts/jest/broker";
import { secureStore } from "../platform/secureStore";
import { authService } from "../session/auth";
import { endSession, startSession } from "../session/testSession";
import { MainNavigation } from "./mainStack";
import { useStartUp } from "./startUp";

const COUNTRY = "/api/config/v1/geo/location";

afterEach(endSession);

test("the country is looked up while the keychain opens, and all else waits for both", async () => {
  await startSession();
  authService.context.authenticated = false;
  const keychain = Promise.withResolvers<void>();
  jest.spyOn(secureStore, "open").mockReturnValue(keychain.promise);
  // Jest may take longer to load all screens than the look-up of the country may last.
  jest.spyOn(MainNavigation, "prepare").mockReturnValue();
  const country = holdAnswer(COUNTRY);
  const asked = await watchRequests("/api");
  const paths = async () => (await asked()).map(({ path }) => path);

  const { unmount } = renderHook(useStartUp);
  await country.answered;
  keychain.resolve();
  await paths(); // what doesn't wait leaves meanwhile
  expect(await paths()).toEqual([COUNTRY]);
  await country.release();
  await waitFor(() => expect(authService.context.authenticated).toBe(true));
  expect(await paths()).toContain("/api/user/v1/account");
  unmount();
});

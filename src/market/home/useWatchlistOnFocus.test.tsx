import { NavigationContainer } from "@react-navigation/native";
import { act, render, waitFor } from "@testing-library/react";

import { control } from "../../../scripts/jest/broker";
import { EMobileMainRoutes, goBack, navigate, navigationRef } from "../../core/navigation";
import { EWatchlistFilter } from "../../model/symbol";
import { createStack } from "../../platform/navigators";
import { connectionOpened } from "../../realtime/events";
import { endSession, startSession } from "../../session/testSession";
import { marketSymbolsService } from "../list/marketSymbols";
import { useWatchlistOnFocus } from "./useWatchlistOnFocus";

const Stack = createStack();

function Lists() {
  useWatchlistOnFocus();
  return null;
}

const context = () => marketSymbolsService.context;
const listIsThere = () =>
  waitFor(() => {
    expect(context().loadingHome).toBe(false);
    expect(context().watchlistSymbols).toHaveLength(5);
  });

beforeAll(() => startSession());
afterAll(() => endSession());

const openHome = () =>
  render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name={EMobileMainRoutes.INDEX} component={Lists} />
        <Stack.Screen name={EMobileMainRoutes.SEARCH} component={Lists} />
      </Stack.Navigator>
    </NavigationContainer>,
  );

test("a market that closed during an outage is shown as closed, without a spinner", async () => {
  openHome();
  await listIsThere();
  await control("symbol", { symbol: "BTCUSD", status: "CLOSED" });
  connectionOpened.announce({ isReconnect: true });
  expect(context().loadingHome).toBe(false);
  await waitFor(() =>
    expect(context().watchlistSymbols[3]).toMatchObject({ symbol: "BTCUSD", status: "CLOSED" }),
  );
});

test("the favourites load when the search screen opens, and again when the user returns to Home", async () => {
  openHome();
  await listIsThere();
  marketSymbolsService.setWatchlistFilter(EWatchlistFilter.POPULAR);

  act(() => navigate(EMobileMainRoutes.SEARCH, { backRoute: EMobileMainRoutes.INDEX }));
  await listIsThere();
  expect(context().selectedWatchlistFilter).toBe(EWatchlistFilter.FAVOURITES);

  act(() => goBack());
  await listIsThere();
});

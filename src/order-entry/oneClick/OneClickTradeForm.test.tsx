import { NavigationContainer } from "@react-navigation/native";
import { act, render, screen, waitFor } from "@testing-library/react";

import { companyService } from "../../core/company/company";
import { envConfig } from "../../core/environment";
import type { RouteParameters } from "../../core/navigation";
import { symbolDetail } from "../../market/marketAPI";
import { ETradeMode, type SymbolDetails } from "../../model/symbol";
import { createStack } from "../../platform/navigators";
import { endSession, startSession } from "../../session/testSession";
import { OneClickTradeForm } from "./OneClickTradeForm";

const Stack = createStack<RouteParameters>();

/** The sides that a finger reaches, in their order. */
const reachable = () =>
  screen
    .getAllByTestId(/^trade-button-oct-order-/)
    .filter((button) => getComputedStyle(button).pointerEvents !== "none")
    .map((button) => button.textContent?.match(/BUY|SELL/)?.[0]);

afterEach(() => act(endSession));

test("where SELL stands first, a press on it can't buy once short selling is banned", async () => {
  jest.replaceProperty(envConfig, "environment", "uat");
  await startSession();
  companyService.context.company = { ...companyService.context.company, tenantId: "demo2" };
  const { result } = await symbolDetail({ symbol: "AUDUSD" });
  if (!result) throw new Error("The broker doesn't know AUDUSD");
  const bar = (details: SymbolDetails) => (
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="MAIN_INDEX">
          {() => <OneClickTradeForm symbolDetails={details} />}
        </Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>
  );
  const { rerender } = render(bar(result));
  await waitFor(() => expect(reachable()).toEqual(["SELL", "BUY"]));

  await act(async () => rerender(bar({ ...result, ask: 1 })));
  expect(reachable()).toEqual(["SELL", "BUY"]);
  await act(async () => rerender(bar({ ...result, tradeMode: ETradeMode.TRADE_LONG })));
  expect(reachable()).toEqual([]);
  await waitFor(() => expect(reachable()).toEqual(["BUY"]));
});

import { render, screen } from "@testing-library/react-native";
import { createElement } from "react";
import { SafeAreaProvider } from "react-native-safe-area-context";

import { ModalBottomSheet } from "../../src/ui/sheets/ModalBottomSheet";
import { lineOf } from "./story";

jest.unmock("react-native-safe-area-context");

const initialMetrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
};

test("a sheet takes its safe area from the window, so that it doesn't jump when it has slid in", async () => {
  const sheet = createElement(ModalBottomSheet, { visible: true, testID: "sheet" });
  await render(createElement(SafeAreaProvider, { initialMetrics }, sheet));
  const above = lineOf(screen.getByTestId("sheet")).map(({ type }) => type);
  // On iOS, views inside a modal don't find the app's own provider.
  expect(above.slice(0, above.indexOf("Modal"))).toContain("RNCSafeAreaProvider");
});

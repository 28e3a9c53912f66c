import { NavigationContainer } from "@react-navigation/native";
import { act, render, screen, waitFor } from "@testing-library/react";
import { SafeAreaProvider } from "react-native-safe-area-context";

import { linkDataService } from "../../analytics/linkData";
import { companyService } from "../../core/company/company";
import { getCurrentRoute, goBack, navigationRef } from "../../core/navigation";
import { countryService } from "../../session/countries/countries";
import { AuthenticationNavigation } from "./AuthenticationNavigation";

const corner = { x: 0, y: 0 };
const insets = { top: 0, bottom: 0, left: 0, right: 0 };

const openSignIn = () =>
  render(
    <SafeAreaProvider initialMetrics={{ frame: { ...corner, width: 360, height: 740 }, insets }}>
      <NavigationContainer ref={navigationRef}>
        <AuthenticationNavigation />
      </NavigationContainer>
    </SafeAreaProvider>,
  );

const follow = (deepLinkValue: string) =>
  act(async () => {
    linkDataService.keep({ deepLinkValue, isDeferred: false });
  });

/** With a cold cache, the form is compiled when it's first opened. */
const PATIENCE_MS = 60_000;

async function demoFormIsFilled() {
  await screen.findByText("10,000", {}, { timeout: PATIENCE_MS });
  await waitFor(() => expect(countryService.context.loading).toBe(false), { timeout: PATIENCE_MS });
  expect(getCurrentRoute()).toBe("AUTH_DEMO_CREATION");
}

test(
  "a link to a demo account leads there once for each visit of the sign-in",
  async () => {
    await companyService.init();
    const { unmount } = openSignIn();
    await act(async () => {});
    await follow("Elsewhere");
    expect(getCurrentRoute()).toBe("AUTH_LOGIN");
    await follow("Demo_Signup_Page");
    await demoFormIsFilled();
    await act(async () => goBack());
    expect(getCurrentRoute()).toBe("AUTH_LOGIN");

    unmount();
    openSignIn();
    await demoFormIsFilled();
  },
  2 * PATIENCE_MS,
);

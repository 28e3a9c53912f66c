import { act, render, screen } from "@testing-library/react";
import { useEffect } from "react";

import {
  PORTAL_GATE_ALERT,
  PortalGate,
  PortalProvider,
  setPortalContext,
  useInitMobileAlert,
  usePortalContext,
} from ".";

function Root() {
  useInitMobileAlert();
  const context = usePortalContext();
  useEffect(() => setPortalContext(context), [context]);
  return null;
}

/** The place where alerts show, for a test that moves the time by itself. */
export function renderAlertGate() {
  jest.useFakeTimers();
  render(
    <PortalProvider>
      <PortalGate gateName={PORTAL_GATE_ALERT} />
      <Root />
    </PortalProvider>,
  );
}

export const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

/** The text of the toast on screen. */
export const shownToast = () => screen.queryByTestId("notification-box-description")?.textContent;

import type { ReactElement } from "react";

import { sessionEnded } from "../../core/state/lifecycle";
import { removeGate, teleportToGate } from "./place";
import { PORTAL_GATE_ALERT } from "./portal";

let closeLatest = () => {};

/** An alert that has taken the window's place stays: it may tell how an order went. */
export const closeGateWindow = () => closeLatest();

// The gate outlasts the screens: a form of the last user would stand over the sign-in screen.
sessionEnded.subscribe(closeGateWindow);

/**
 * Shows a window above all screens, in place of whatever the alert gate holds. A `close` that comes
 * late, when something else stands there, leaves that alone.
 */
export function openGateWindow(
  render: (close: () => void) => ReactElement,
  kind: "window" | "bulkQuestion" = "window",
) {
  const close = () => removeGate(PORTAL_GATE_ALERT, element);
  const element = render(close);
  closeLatest = close;
  teleportToGate(PORTAL_GATE_ALERT, element, { kind });
}

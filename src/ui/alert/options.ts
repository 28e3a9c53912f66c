import type { AlertKind } from "./kinds";

export type AlertType = "success" | "error" | "info";

export const EAlertSubmitType = { OK: "OK", CANCEL: "CANCEL" } as const;
export type EAlertSubmitType = (typeof EAlertSubmitType)[keyof typeof EAlertSubmitType];

export interface AlertOptions {
  /** Only a toast shows it, as its icon. */
  type?: AlertType;
  title?: string;
  /** A toast says "Order No." with it. */
  id?: string | number;
  message?: string;
  /** What the button of a dialog says. */
  submitType?: EAlertSubmitType;
  /** The user can't close it, and `onAfterCancel` is never called. */
  noButton?: boolean;
  /** A toast at the top of the screen and not a dialog. */
  absoluteAlert?: boolean;
  /** Decides what it replaces and what it waits for. If not said, it's a late outcome. */
  kind?: AlertKind;
  /** Milliseconds until a toast shows. What waits doesn't come before it. */
  toastDelay?: number;
  /** Once somebody has signed in, it goes if this is true. */
  isAnotherUsers?: () => boolean;
  /** A value other than the shown toast's gives that one its full time again. */
  refresh?: unknown;
  /** Not called if something else takes the alert's place: nothing that must happen may wait for it. */
  onAfterCancel?: () => void;
  /** Called at once, before anything shows. */
  onBeforeCancel?: () => void;
  /** iOS shows no dialog while another window closes. */
  shouldDelay?: boolean;
  /** In milliseconds. */
  customDelaySeconds?: number;
}

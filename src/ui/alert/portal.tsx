import { createContext, useContext, useMemo, useState } from "react";
import type { ReactElement, ReactNode } from "react";

import { createEvent } from "../../core/state/event";

/** The one place above all screens. Alerts and other overlays replace each other in it. */
export const PORTAL_GATE_ALERT = "alert";

type Gates = Readonly<Record<string, ReactElement>>;

export interface PortalContext {
  /** What each gate shows, for those inside the screens' tree only. */
  readonly gates: Gates;
  /**
   * An element of the kind that the gate already shows gives its properties to the one on screen,
   * which keeps its state.
   */
  teleport(name: string, element: ReactElement): void;
  /** With `only`, anything else that has taken that element's place stays. */
  removeGate(name: string, only?: ReactElement): void;
}

const Portal = createContext<PortalContext>({
  gates: {},
  teleport: () => undefined,
  removeGate: () => undefined,
});

export const usePortalContext = () => useContext(Portal);

export function PortalProvider({ children }: { children?: ReactNode }) {
  const [gates, setGates] = useState<Gates>({});
  const operations = useMemo(
    () => ({
      teleport: (name: string, element: ReactElement) =>
        setGates((current) => ({ ...current, [name]: element })),
      removeGate: (name: string, only?: ReactElement) =>
        setGates((current) => {
          const { [name]: shown, ...others } = current;
          return only && only !== shown ? current : others;
        }),
    }),
    [],
  );
  const context = useMemo(() => ({ gates, ...operations }), [gates, operations]);
  return <Portal value={context}>{children}</Portal>;
}

/** No view of its own: what it shows lies beside the navigation, and above it by its stacking order. */
export function PortalGate({ gateName }: { gateName: string }) {
  return usePortalContext().gates[gateName];
}

let stored: PortalContext | null = null;

/** What was to show while there was no gate; of several the latest. */
let waiting: { name: string; element: ReactElement } | undefined;

const filled = new Map<string, ReactElement>();

export const isGateEmpty = (name: string) => !filled.has(name);

/** What a gate showed has gone, and nothing has taken its place yet. */
export const gateEmptied = createEvent<{ name: string }>();

/**
 * The root navigation hands over the provider's operations, for code that holds no screen, and takes
 * them back when it goes.
 */
export function setPortalContext(context: PortalContext | null) {
  stored = context;
  if (!context || !waiting) return;
  context.teleport(waiting.name, waiting.element);
  waiting = undefined;
}

/** While the app still starts it waits for the gate: why a start has failed must reach the user. */
export function teleportToGate(name: string, element: ReactElement) {
  filled.set(name, element);
  if (stored) stored.teleport(name, element);
  else waiting = { name, element };
}

export function removeGate(name: string, only?: ReactElement) {
  stored?.removeGate(name, only);
  if (waiting?.name === name && (!only || only === waiting.element)) waiting = undefined;
  const isEmptied = only ? filled.get(name) === only : filled.has(name);
  if (isEmptied && filled.delete(name)) gateEmptied.announce({ name });
}

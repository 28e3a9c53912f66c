import { createContext, useContext, useMemo, useState } from "react";
import type { ReactElement, ReactNode } from "react";

/** The one place above all screens. `place.ts` decides what is on show in it. */
export const PORTAL_GATE_ALERT = "alert";
export type GateName = typeof PORTAL_GATE_ALERT;

type Gates = Readonly<Record<string, ReactElement>>;

export interface PortalContext {
  /** What each gate shows, for those inside the screens' tree only. */
  readonly gates: Gates;
  /**
   * An element of the kind that the gate already shows gives its properties to the one on screen,
   * which keeps its state.
   */
  teleport(name: string, element: ReactElement): void;
  removeGate(name: string): void;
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
      removeGate: (name: string) => setGates(({ [name]: _removed, ...others }) => others),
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

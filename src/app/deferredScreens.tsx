import type { ReactElement } from "react";

import { DeferredRender } from "../ui/loading/DeferredRender";
import { ScreenBoundary } from "./ScreenBoundary";

interface ScreenLayoutProps {
  route: { name: string };
  children: ReactElement;
}

/** A navigator's `screenLayout`. */
export const screenLayout = ({ children }: ScreenLayoutProps) => (
  <ScreenBoundary>{children}</ScreenBoundary>
);

/**
 * A navigator's `screenLayout`: the tap that opens a screen is answered first. No tap waits for the
 * screen that the navigator begins with, which would only get empty frames before it.
 */
export const deferAllBut = (initialRoute: string) =>
  function deferringLayout({ route, children }: ScreenLayoutProps) {
    const isDeferred = route.name !== initialRoute;
    return (
      <ScreenBoundary>
        {isDeferred ? <DeferredRender>{children}</DeferredRender> : children}
      </ScreenBoundary>
    );
  };

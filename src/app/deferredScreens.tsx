import type { ReactElement } from "react";

import { DeferredRender } from "../ui/loading/DeferredRender";

interface ScreenLayoutProps {
  route: { name: string };
  children: ReactElement;
}

/**
 * A navigator's `screenLayout`: the tap that opens a screen is answered first. No tap waits for the
 * screen that the navigator begins with, which would only get empty frames before it.
 */
export const deferAllBut = (initialRoute: string) =>
  function screenLayout({ route, children }: ScreenLayoutProps) {
    return route.name === initialRoute ? children : <DeferredRender>{children}</DeferredRender>;
  };

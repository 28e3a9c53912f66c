import { useEffect, useState } from "react";
import type { ComponentType } from "react";

import { ScreenLoading } from "./ScreenLoading";

type OnDemand<Props> = ComponentType<Props> & {
  /** Fetches the code ahead of its first use. */
  prepare(): void;
};

/**
 * A screen whose code a browser fetches when it's first shown, so that the app starts quickly. On
 * phones all code is there from the start.
 */
export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): OnDemand<Props> {
  let loaded: ComponentType<Props> | undefined;
  let loading: Promise<unknown> | undefined;

  /** A fetch that has failed is tried again by the next one who needs the screen. */
  const fetchCode = () => {
    loading ??= load()
      .then((screen) => {
        loaded = screen;
      })
      .finally(() => {
        loading = undefined;
      });
    return loading;
  };

  function Screen(props: Props) {
    const [Shown, setShown] = useState(() => loaded);
    const [tries, setTries] = useState(1);
    const [failed, setFailed] = useState(false);

    useEffect(() => {
      if (Shown) return undefined;
      let isMounted = true;
      fetchCode().then(
        () => isMounted && setShown(() => loaded),
        () => isMounted && setFailed(true),
      );
      return () => {
        isMounted = false;
      };
    }, [Shown, tries]);

    if (Shown) return <Shown {...props} />;
    const tryAgain = () => {
      setFailed(false);
      setTries(tries + 1);
    };
    return <ScreenLoading onRetry={failed ? tryAgain : undefined} />;
  }

  return Object.assign(Screen, {
    prepare() {
      if (!loaded) fetchCode().catch(() => {}); // whoever shows the screen tells of it
    },
  });
}

import { useEffect, useState } from "react";
import type { ReactNode } from "react";
import { Linking } from "react-native";

import { onDemand } from "../ui/loading/onDemand";

/** Builds to try the app with hold it; the bundler leaves it out of all others. */
const Gallery =
  __DEV__ || process.env.EXPO_PUBLIC_TRIAL
    ? onDemand(async () => (await import("../ui/gallery")).Gallery)
    : undefined;

/** All widgets in place of the app, for an address that ends in "#gallery". */
export function GalleryGate({ children }: { children: ReactNode }) {
  const [isAskedFor, setIsAskedFor] = useState(false);
  useEffect(() => {
    if (!Gallery) return;
    void Linking.getInitialURL().then((address) =>
      setIsAskedFor(address?.endsWith("#gallery") ?? false),
    );
  }, []);
  return Gallery && isAskedFor ? <Gallery /> : children;
}

import { NavigationContext } from "@react-navigation/native";
import { use, useEffect } from "react";

import { createEvent } from "../../core/state/event";

/** A tapped push leads to the screen that is shown already, which therefore isn't left. */
export const screenReopened = createEvent();

/**
 * A window lies above all screens: it would hide the one that a tapped push opens. So it goes when
 * its own screen is left, or opened anew. For those outside the navigators there is `closeGateWindow`.
 */
export function useCloseOnBlur(isOpen: boolean, close: (() => void) | undefined) {
  const navigation = use(NavigationContext);
  useEffect(() => {
    if (!isOpen || !navigation) return undefined;
    const onLeft = () => close?.();
    const stops = [navigation.addListener("blur", onLeft), screenReopened.subscribe(onLeft)];
    return () => stops.forEach((stop) => stop());
  }, [navigation, isOpen, close]);
}

import { NavigationContext } from "@react-navigation/native";
import { use, useEffect } from "react";

/**
 * A window lies above all screens: it would hide the one that a tapped push opens. So it goes when
 * its own screen is left. For those outside the navigators there is `closeGateWindow`.
 */
export function useCloseOnBlur(isOpen: boolean, close: (() => void) | undefined) {
  const navigation = use(NavigationContext);
  useEffect(
    () => (isOpen ? navigation?.addListener("blur", () => close?.()) : undefined),
    [navigation, isOpen, close],
  );
}

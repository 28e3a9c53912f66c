import { Appearance } from "react-native";

import type { ColorSchemeFacility, DeviceColorScheme } from "./types";

export type * from "./types";

const named = (scheme: string | null | undefined): DeviceColorScheme =>
  scheme === "dark" ? "dark" : "light";

/** One file for phones and browsers: both report through the same kit. */
export const colorScheme: ColorSchemeFacility = {
  get: () => named(Appearance.getColorScheme()),
  subscribe(listener) {
    const subscription = Appearance.addChangeListener((appearance) =>
      listener(named(appearance.colorScheme)),
    );
    return () => subscription.remove();
  },
};

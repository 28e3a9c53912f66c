import { I18nManager } from "react-native";

import type { DirectedLayoutProps, LayoutDirection } from "./types";

export type * from "./types";

export const layoutDirection: LayoutDirection = {
  force(rightToLeft) {
    // Allowing it alone would follow the phone's language; the app follows its own.
    I18nManager.allowRTL(rightToLeft);
    I18nManager.forceRTL(rightToLeft);
  },
  isRightToLeft: () => I18nManager.isRTL,
};

/** Phones lay out the whole app by themselves. */
export const DirectedLayout = ({ children }: DirectedLayoutProps) => children;

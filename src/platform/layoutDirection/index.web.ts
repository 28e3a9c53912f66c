import type { LayoutDirection } from "./types";

export type * from "./types";

export const layoutDirection: LayoutDirection = {
  force(rightToLeft) {
    document.documentElement.dir = rightToLeft ? "rtl" : "ltr";
  },
};

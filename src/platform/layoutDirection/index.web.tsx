import { StyleSheet, View } from "react-native";
import type { DirectedLayoutProps, LayoutDirection } from "./types";

export type * from "./types";

export const layoutDirection: LayoutDirection = {
  force(rightToLeft) {
    document.documentElement.dir = rightToLeft ? "rtl" : "ltr";
  },
};

/** The page's own direction turns its rows; "start" and "end" in styles follow that of a view above them. */
export function DirectedLayout({ children }: DirectedLayoutProps) {
  const dir = { dir: document.documentElement.dir || "ltr" }; // known to the browser's views alone
  return (
    <View {...dir} style={styles.whole}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });

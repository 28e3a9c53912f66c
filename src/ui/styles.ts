import { StyleSheet } from "react-native";
import type { ImageStyle, TextStyle, ViewStyle } from "react-native";

import { type Theme, useTheme } from "../core/theme/theme";

type Styles = Record<string, ViewStyle | TextStyle | ImageStyle>;

/**
 * The one way to style: `const useStyles = createStyles((theme) => ({ row: { … } }))` beside the
 * component, `const styles = useStyles()` in it.
 *
 * The styles are made once for a theme record and shared by every instance, so a row that renders at
 * a new price pays for a look-up and keeps the identity of its styles. What depends on properties is
 * added in the component: `style={[styles.row, selected && styles.selected]}`.
 */
export function createStyles<T extends Styles>(build: (theme: Theme) => T & Styles): () => T {
  const made = new WeakMap<Theme, T>();

  return function useStyles() {
    const { theme } = useTheme();
    const known = made.get(theme);
    if (known) return known;
    const styles: T = StyleSheet.create(build(theme));
    made.set(theme, styles);
    return styles;
  };
}

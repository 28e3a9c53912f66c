import { StatusBar as SystemStatusBar } from "react-native";

import { EThemeScheme, useTheme } from "../core/theme/theme";

const contents = {
  [EThemeScheme.DARK]: "light-content",
  [EThemeScheme.LIGHT]: "dark-content",
  [EThemeScheme.SYSTEM]: "default",
} as const;

/** Clock and battery in a colour that can be read on the theme's ground. */
export function StatusBar() {
  const { theme } = useTheme();
  return <SystemStatusBar barStyle={contents[theme.scheme]} />;
}

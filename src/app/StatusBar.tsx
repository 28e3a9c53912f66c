import { StatusBar as SystemStatusBar } from "react-native";

import { checkIsIos } from "../core/device";
import { EThemeScheme, useTheme } from "../core/theme/theme";

const contents = {
  [EThemeScheme.DARK]: "light-content",
  [EThemeScheme.LIGHT]: "dark-content",
  [EThemeScheme.SYSTEM]: "auto",
} as const;

const screenStyles = {
  [EThemeScheme.DARK]: "light",
  [EThemeScheme.LIGHT]: "dark",
  [EThemeScheme.SYSTEM]: "auto",
} as const;

/** Clock and battery in a colour that can be read on the theme's ground. */
export function StatusBar() {
  const { theme } = useTheme();
  return <SystemStatusBar barStyle={contents[theme.scheme]} />;
}

/**
 * The same for a stack's `screenOptions`: on iOS the screen in front decides, and goes by the phone's
 * appearance unless told otherwise.
 */
export function useStatusBarOptions() {
  const { theme } = useTheme();
  return checkIsIos() ? { statusBarStyle: screenStyles[theme.scheme] } : {};
}

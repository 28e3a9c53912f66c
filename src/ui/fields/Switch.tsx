import { Switch } from "react-native";
import type { SwitchProps } from "react-native";

import { checkIsIos } from "../../core/device";
import { isDarkTheme, rgba, useTheme, type Theme } from "../../core/theme/theme";
import { createStyles } from "../styles";

/** The on/off switch. Give it an `aria-label`: the text beside it isn't part of it. */
export function AndroidSwitch({ style, ...rest }: SwitchProps) {
  const styles = useStyles();
  const { theme } = useTheme();
  return (
    <Switch
      {...(checkIsIos() ? iosColors(theme) : androidColors(theme, rest.value))}
      hitSlop={12}
      // On phones it knows its name by this property only.
      accessibilityLabel={rest["aria-label"]}
      {...rest}
      style={[styles.size, rest.disabled && styles.disabled, style]}
    />
  );
}

/** iOS has a white knob on a full track. */
const iosColors = ({ colors }: Theme) => ({ trackColor: { true: colors.primary } });

function androidColors({ colors, scheme }: Theme, isOn = false) {
  const offThumb = isDarkTheme(scheme) ? colors.text[1] : colors.background[0];
  return {
    trackColor: { true: rgba(colors.primary, 0.5), false: colors.background[3] },
    thumbColor: isOn ? colors.primary : offThumb,
    // Browsers take the colour of the thumb from a second property while the switch is on.
    activeThumbColor: colors.primary,
  };
}

const useStyles = createStyles(() => ({
  // React Native would put an iPhone's at the top of its row.
  size: { alignSelf: "auto", height: 28, transform: [{ scale: 0.75 }] },
  disabled: { opacity: 0.2 },
}));

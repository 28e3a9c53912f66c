import { Switch } from "react-native";
import type { SwitchProps } from "react-native";

import { isDarkTheme, rgba, useTheme } from "../../core/theme/theme";
import { createStyles } from "../styles";

/** The on/off switch. Give it an `aria-label`: the text beside it isn't part of it. */
export function AndroidSwitch({ style, ...rest }: SwitchProps) {
  const styles = useStyles();
  const { theme } = useTheme();
  const { colors, scheme } = theme;
  const offThumb = isDarkTheme(scheme) ? colors.text[1] : colors.background[0];
  // Browsers take the colour of the thumb from a second property while the switch is on.
  const onThumb = { activeThumbColor: colors.primary };
  return (
    <Switch
      trackColor={{ true: rgba(colors.primary, 0.5), false: colors.background[3] }}
      thumbColor={rest.value ? colors.primary : offThumb}
      hitSlop={12}
      {...onThumb}
      {...rest}
      style={[styles.size, rest.disabled && styles.disabled, style]}
    />
  );
}

const useStyles = createStyles(() => ({
  size: { height: 28, transform: [{ scale: 0.75 }] },
  disabled: { opacity: 0.2 },
}));

import { View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { rgba, useTheme } from "../../core/theme/theme";
import { MaterialIconsIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { useAuthWithKeys } from "../auth";
import { loginAttemptText, useCountdown } from "./useCountdown";

/** Counts down while the broker refuses logins after too many failed ones. */
export function LoginAttempt() {
  const { lockedUntil } = useAuthWithKeys(["lockedUntil"]);
  return lockedUntil ? <Banner key={lockedUntil} lockedUntil={lockedUntil} /> : null;
}

function Banner({ lockedUntil }: { lockedUntil: number }) {
  useTranslation();
  const styles = useStyles();
  const { theme } = useTheme();
  const countdown = useCountdown(lockedUntil);
  if (countdown.minutes === 0 && countdown.seconds === 0) return null;
  return (
    <View role="timer" style={styles.banner}>
      <MaterialIconsIcon name="error-outline" size={16} color={theme.colors.error[0]} />
      <AndroidText style={styles.text}>{loginAttemptText(countdown)}</AndroidText>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  banner: {
    flexDirection: "row",
    alignItems: "center",
    gap: convertSize(8),
    padding: convertSize(10),
    marginBottom: convertSize(12),
    borderRadius: convertSize(4),
    backgroundColor: rgba(colors.error[0], 0.1),
  },
  text: { flexShrink: 1, ...textStyles.bodySmall, color: colors.error[0] },
}));

import type { ReactNode } from "react";
import { View } from "react-native";
import type { ViewStyle } from "react-native";

import { convertSize } from "../../core/device";
import { createStyles } from "../../ui/styles";

interface SessionRowProps {
  icon: ReactNode;
  iconStyle?: ViewStyle;
  children: ReactNode;
  suffix?: ReactNode;
}

export function SessionRow({ icon, iconStyle, children, suffix }: SessionRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <View style={[styles.icon, iconStyle]}>{icon}</View>
      <View style={styles.texts}>{children}</View>
      {suffix}
    </View>
  );
}

const useStyles = createStyles(() => ({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: convertSize(12),
    paddingVertical: convertSize(10),
    paddingHorizontal: convertSize(12),
  },
  icon: {
    width: convertSize(32),
    height: convertSize(32),
    alignItems: "center",
    justifyContent: "center",
    borderRadius: convertSize(3),
  },
  texts: { flex: 1, gap: convertSize(2) },
}));

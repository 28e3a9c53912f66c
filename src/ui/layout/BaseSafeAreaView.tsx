import type { ReactNode } from "react";
import { SafeAreaView } from "react-native-safe-area-context";

import { createStyles } from "../styles";

/** A full-screen background. Its content avoids notches and system bars. */
export function BaseSafeAreaView({ children }: { children?: ReactNode }) {
  const styles = useStyles();
  return <SafeAreaView style={styles.ground}>{children}</SafeAreaView>;
}

const useStyles = createStyles(({ colors }) => ({
  ground: { flex: 1, backgroundColor: colors.background[0] },
}));

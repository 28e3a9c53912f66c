import { View } from "react-native";

import { MaterialIconsIcon } from "../Icon";
import { createStyles } from "../styles";
import { AndroidText } from "../text/AndroidText";
import { textStyles } from "../text/textStyles";

export function ActionSheetSimpleSelector({ label }: { label?: string }) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <AndroidText style={styles.label}>{label}</AndroidText>
      <MaterialIconsIcon name="arrow-drop-down" style={styles.arrow} />
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  row: { flexDirection: "row", alignItems: "center" },
  label: { ...textStyles.bodySmall, fontWeight: "500" },
  arrow: { color: colors.text[1] },
}));

import MaterialIcons from "@expo/vector-icons/MaterialIcons";
import { View } from "react-native";

import { convertSize } from "../core/device";
import { AndroidText } from "./AndroidText";
import { createStyles } from "./styles";
import { EDataTestId } from "./testIds";

export interface ValidationErrorProps {
  showValidation: boolean;
  message?: string;
}

/** What is wrong with the field above it. */
export function ValidationError({ showValidation, message }: ValidationErrorProps) {
  const styles = useStyles();
  if (!showValidation) return null;
  return (
    <View role="alert" style={styles.row}>
      <MaterialIcons aria-hidden name="error-outline" size={14} style={styles.icon} />
      <AndroidText testID={EDataTestId.INPUT_FIELD_VALIDATION} style={styles.message}>
        {message}
      </AndroidText>
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  row: { flexDirection: "row", alignItems: "center" },
  icon: { color: colors.error[0] },
  message: {
    flexShrink: 1,
    margin: 4,
    fontSize: convertSize(12),
    fontWeight: "400",
    color: colors.error[0],
  },
}));

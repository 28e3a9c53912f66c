import { convertSize } from "../../core/device";
import { Circle, Path, Svg } from "../../platform/svg";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { hitSlopFor } from "../../ui/sizes";
import { createStyles } from "../../ui/styles";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";

interface BulkButtonProps {
  enabled: boolean;
  testID: string;
  onPress: () => void;
  children: string;
}

const ICON_SIZE = convertSize(16);

export function BulkButton({ enabled, testID, onPress, children }: BulkButtonProps) {
  const styles = useStyles();
  return (
    <CustomTouchableOpacity
      testID={testID}
      disabled={!enabled}
      aria-disabled={!enabled}
      hitSlop={hitSlopFor(44, ICON_SIZE)}
      style={styles.button}
      onPress={onPress}
    >
      <BulkIcon color={enabled ? "#54A0B6" : "#A9B3B3"} />
      <AndroidText style={[styles.label, !enabled && styles.disabled]}>{children}</AndroidText>
    </CustomTouchableOpacity>
  );
}

/** A page with a line chart, and a crossed circle at its corner. */
function BulkIcon({ color }: { color: string }) {
  const pen = { stroke: color, strokeWidth: 1.1, fill: "none" };
  return (
    <Svg width={ICON_SIZE} height={ICON_SIZE} viewBox="0 0 16 16">
      <Path
        {...pen}
        strokeLinecap="round"
        strokeLinejoin="round"
        d="M6.5 14.5h-4a1 1 0 0 1-1-1v-11a1 1 0 0 1 1-1h9a1 1 0 0 1 1 1v4M3.8 8l2-2.6 1.8 1.3 2.6-2.9M10.4 10.4l2.4 2.4m0-2.4-2.4 2.4"
      />
      <Circle {...pen} cx={11.6} cy={11.6} r={3.5} />
    </Svg>
  );
}

const useStyles = createStyles(({ colors }) => ({
  button: { flexDirection: "row", alignItems: "center", gap: convertSize(4) },
  label: { ...textStyles.caption, color: colors.primary },
  disabled: { color: colors.text[2] },
}));

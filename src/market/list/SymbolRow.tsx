import { convertSize } from "../../core/device";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import type { CustomTouchableOpacityProps } from "../../ui/buttons/CustomTouchableOpacity";
import { createStyles } from "../../ui/styles";

/** Every row of a symbol list is as high as this, so that lists needn't measure them. */
export const SYMBOL_SELECTOR_ROW_HEIGHT = convertSize(50);

/** A row of a symbol list. An empty one keeps the place of a row that isn't drawn. */
export function SymbolRow({ style, ...rest }: CustomTouchableOpacityProps) {
  const styles = useStyles();
  return <CustomTouchableOpacity {...rest} style={[styles.row, style]} />;
}

const useStyles = createStyles(({ sizes }) => ({
  row: {
    flexDirection: "row",
    alignItems: "center",
    height: SYMBOL_SELECTOR_ROW_HEIGHT,
    paddingStart: sizes.mobile.basePaddingStart,
    paddingEnd: sizes.mobile.basePaddingEnd,
  },
}));

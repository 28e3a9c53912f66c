import { StyleSheet } from "react-native";

import { convertSize } from "../../core/device";
import { ActionSheetCheckmarkIcon } from "../sheets/ActionSheetCheckmarkIcon";
import { StyledDropdownSelectorContainer, StyledDropdownSelectorText } from "./formParts";

interface ChoiceRowProps {
  label: string;
  /** What a screen reader calls it, if not by its label. */
  name?: string;
  selected: boolean;
  testID: string;
  onPress: () => void;
}

/** One choice of a drop-down whose list fills the screen. */
export function ChoiceRow({ label, name = label, ...row }: ChoiceRowProps) {
  return (
    <StyledDropdownSelectorContainer {...row} aria-label={name} style={styles.row}>
      <StyledDropdownSelectorText numberOfLines={1} style={styles.label}>
        {label}
      </StyledDropdownSelectorText>
      {row.selected && <ActionSheetCheckmarkIcon />}
    </StyledDropdownSelectorContainer>
  );
}

const styles = StyleSheet.create({
  // Rows touch each other, so each must be high enough to hit by itself.
  row: { height: convertSize(44), paddingHorizontal: convertSize(16) },
  label: { flexShrink: 1 },
});

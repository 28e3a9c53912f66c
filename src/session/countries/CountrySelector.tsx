import { memo } from "react";
import { StyleSheet } from "react-native";

import { convertSize } from "../../core/device";
import { ActionSheetCheckmarkIcon } from "../../ui/sheets/ActionSheetCheckmarkIcon";
import {
  StyledDropdownSelectorContainer,
  StyledDropdownSelectorText,
} from "../../ui/fields/formParts";
import { EDataTestId } from "../../ui/testIds";
import { type Country, getCountryDialCodeLabel, setCountryKeyString } from "./countries";

interface CountrySelectorProps {
  country: Country;
  selected: boolean;
  onSelect: (countryKey: string) => void;
}

export const CountrySelector = memo(function CountrySelector({
  country,
  selected,
  onSelect,
}: CountrySelectorProps) {
  return (
    <StyledDropdownSelectorContainer
      selected={selected}
      aria-label={country.country}
      testID={EDataTestId.COUNTRY_DIAL_CODE_ITEM}
      style={styles.row}
      onPress={() => onSelect(setCountryKeyString(country))}
    >
      <StyledDropdownSelectorText numberOfLines={1} style={styles.label}>
        {getCountryDialCodeLabel(country)}
      </StyledDropdownSelectorText>
      {selected && <ActionSheetCheckmarkIcon />}
    </StyledDropdownSelectorContainer>
  );
});

const styles = StyleSheet.create({
  // Rows touch each other, so each must be high enough to hit by itself.
  row: { height: convertSize(44), paddingHorizontal: convertSize(16) },
  label: { flexShrink: 1 },
});

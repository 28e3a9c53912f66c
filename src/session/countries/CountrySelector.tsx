import { memo } from "react";

import { ChoiceRow } from "../../ui/fields/ChoiceRow";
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
    <ChoiceRow
      label={getCountryDialCodeLabel(country)}
      name={country.country}
      selected={selected}
      testID={EDataTestId.COUNTRY_DIAL_CODE_ITEM}
      onPress={() => onSelect(setCountryKeyString(country))}
    />
  );
});

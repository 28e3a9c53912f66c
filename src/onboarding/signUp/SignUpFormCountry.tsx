import { useEffect, useState } from "react";
import { useController, useWatch } from "react-hook-form";
import { View } from "react-native";

import { useTranslation } from "../../core/language/translation";
import { ECustomerType } from "../../model/session";
import { countryService, useCountry } from "../../session/countries/countries";
import { CountryListModal } from "../../session/countries/CountryListModal";
import { ChoiceRow } from "../../ui/fields/ChoiceRow";
import { StyledActionSheet } from "../../ui/fields/formParts";
import { ValidationError } from "../../ui/fields/ValidationError";
import { ActionSheetSelector } from "../../ui/sheets/ActionSheetSelector";
import { EDataTestId } from "../../ui/testIds";
import type { SignUpFieldProps } from "./signUpSchema";

export function SignUpFormCountry({ control, disabled }: SignUpFieldProps) {
  const { t } = useTranslation();
  const { field, fieldState } = useController({ control, name: "countryId" });
  const isCompany = useWatch({ control, name: "customerType" }) === ECustomerType.CORPORATE;
  const { countryDozovudurDetails: countries } = useCountry();
  const [isOpen, setIsOpen] = useState(false);
  const [searchText, setSearchText] = useState("");

  useEffect(() => countryService.init(true), []);

  const title = isCompany ? t("Country of Registration") : t("Country of Residence");
  const chosen = countries.find(({ id }) => id === field.value);

  return (
    <View>
      <StyledActionSheet
        aria-label={`${title} ${chosen?.country ?? ""}`}
        aria-haspopup="dialog"
        disabled={disabled}
        onPress={() => setIsOpen(true)}
      >
        <ActionSheetSelector
          withBorder
          title={title}
          label={chosen?.country}
          placeholder={t("Select Country")}
          disabled={disabled}
          testID={EDataTestId.SIGN_UP_COUNTRY_SELECTOR}
        />
      </StyledActionSheet>
      <ValidationError
        showValidation={fieldState.invalid}
        message={`${title} ${t("is required")}`}
      />
      <CountryListModal
        title={title}
        visible={isOpen}
        countries={countries}
        searchText={searchText}
        searchTestID={EDataTestId.SIGN_UP_COUNTRY_SEARCH_INPUT}
        keyOf={({ country }) => country}
        renderRow={({ id, country }) => (
          <ChoiceRow
            label={country}
            selected={id === field.value}
            testID={EDataTestId.SIGN_UP_COUNTRY_OPTION}
            onPress={() => {
              setIsOpen(false);
              field.onChange(id);
            }}
          />
        )}
        onSearch={setSearchText}
        onClose={() => setIsOpen(false)}
      />
    </View>
  );
}

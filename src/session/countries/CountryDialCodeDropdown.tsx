import { useCallback, useMemo, useState } from "react";
import { FlatList } from "react-native";

import { convertSize } from "../../core/device";
import { useTheme } from "../../core/theme/theme";
import { t } from "../../core/language/translation";
import { KeyboardAvoidingView } from "../../ui/layout/keyboard";
import { ActionSheetSelector } from "../../ui/sheets/ActionSheetSelector";
import { CustomModal } from "../../ui/modals/CustomModal";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { FeatherIcon } from "../../ui/Icon";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { TextInput } from "../../ui/fields/TextInput";
import {
  type Country,
  getDialCodeFromCountryKey,
  searchCountries,
  setCountryKeyString,
  useCountry,
} from "./countries";
import { CountrySelector } from "./CountrySelector";

interface CountryDialCodeDropdownProps {
  /** The chosen country's key. Any other text is shown as it is. */
  value: string;
  withBorder?: boolean;
  onChange: (countryKey: string) => void;
}

/** Picks a dial code by its country. Whoever shows it has the countries loaded. */
export function CountryDialCodeDropdown({
  value,
  withBorder = true,
  onChange,
}: CountryDialCodeDropdownProps) {
  const styles = useStyles();
  const { theme } = useTheme();
  const { countryDetails } = useCountry();
  const [isOpen, setIsOpen] = useState(false);
  const [searchText, setSearchText] = useState("");
  const countries = useMemo(
    () => searchCountries(countryDetails, searchText),
    [countryDetails, searchText],
  );
  const dialCode = getDialCodeFromCountryKey(value);

  const select = useCallback(
    (countryKey: string) => {
      onChange(countryKey);
      setIsOpen(false);
      setSearchText("");
    },
    [onChange],
  );

  return (
    <>
      <CustomTouchableOpacity
        aria-label={`${t("Dial Code")} ${dialCode}`}
        aria-haspopup="dialog"
        onPress={() => setIsOpen(true)}
      >
        <ActionSheetSelector
          label={dialCode}
          withBorder={withBorder}
          testID={EDataTestId.DEMO_ACCOUNT_CREATION_MODAL_DIAL_CODE}
        />
      </CustomTouchableOpacity>
      <CustomModal title={t("Dial Code")} visible={isOpen} onClose={() => setIsOpen(false)}>
        <KeyboardAvoidingView style={styles.list}>
          <FlatList<Country>
            data={countries}
            keyExtractor={setCountryKeyString}
            initialNumToRender={30}
            keyboardShouldPersistTaps="handled"
            style={styles.list}
            stickyHeaderIndices={[0]}
            ListHeaderComponentStyle={styles.search}
            ListHeaderComponent={
              <TextInput
                value={searchText}
                placeholder="Search"
                testID={EDataTestId.COUNTRY_DIAL_CODE_SEARCH}
                prefix={<FeatherIcon name="search" size={18} color={theme.colors.text[2]} />}
                onChangeText={setSearchText}
              />
            }
            renderItem={({ item }) => (
              <CountrySelector
                country={item}
                selected={setCountryKeyString(item) === value}
                onSelect={select}
              />
            )}
          />
        </KeyboardAvoidingView>
      </CustomModal>
    </>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  list: { flex: 1 },
  search: {
    paddingHorizontal: mobile.basePaddingStart,
    paddingVertical: convertSize(8),
    backgroundColor: colors.background[0],
  },
}));

import { useTranslation } from "../../core/translation";
import { TextInput } from "../../ui/TextInput";
import { ValidationError } from "../../ui/ValidationError";
import { CountryDialCodeDropdown } from "../CountryDialCodeDropdown";

interface LoginOtpFormMobileInputProps {
  value: string;
  countryKey: string;
  isError: boolean;
  onPhoneNumberChange: (phoneNumber: string) => void;
  onDialCodeChange: (countryKey: string) => void;
}

export function LoginOtpFormMobileInput({
  value,
  countryKey,
  isError,
  onPhoneNumberChange,
  onDialCodeChange,
}: LoginOtpFormMobileInputProps) {
  const { t } = useTranslation();

  const errorMessage = () => {
    if (!countryKey) return t("Dial code is required");
    return value ? t("Phone number is invalid") : t("Phone number is required");
  };

  return (
    <>
      <TextInput
        label={t("Mobile Number")}
        value={value}
        onlyNumeric
        keyboardType="number-pad"
        autoComplete="tel-national"
        prefix={
          <CountryDialCodeDropdown
            value={countryKey || t("Countries")}
            withBorder={false}
            onChange={onDialCodeChange}
          />
        }
        onChangeText={onPhoneNumberChange}
      />
      <ValidationError showValidation={isError} message={errorMessage()} />
    </>
  );
}

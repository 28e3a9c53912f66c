import { useTranslation } from "../../../core/language/translation";
import { TextInput } from "../../../ui/fields/TextInput";
import { ValidationError } from "../../../ui/fields/ValidationError";

interface LoginOtpFormEmailInputProps {
  value: string;
  isError: boolean;
  onEmailChange: (email: string) => void;
}

export function LoginOtpFormEmailInput({
  value,
  isError,
  onEmailChange,
}: LoginOtpFormEmailInputProps) {
  const { t } = useTranslation();
  return (
    <>
      <TextInput
        label={t("Email")}
        value={value}
        keyboardType="email-address"
        autoComplete="email"
        onChangeText={onEmailChange}
      />
      <ValidationError showValidation={isError} message={t("Email format is invalid")} />
    </>
  );
}

import { useTranslation } from "../../core/language/translation";
import { Button } from "../../ui/buttons/Button";
import { FormTextInput } from "../../ui/fields/formFields";
import { EDataTestId } from "../../ui/testIds";
import { useSignUp } from "./signUp";
import { SignUpEmailVerification } from "./SignUpEmailVerification";
import { SignUpFormAccountType } from "./SignUpFormAccountType";
import { SignUpFormAcknowledgement } from "./SignUpFormAcknowledgement";
import { SignUpFormCountry } from "./SignUpFormCountry";
import { useSignUpForm } from "./useSignUpForm";

export function AuthSignUpForm() {
  const { t } = useTranslation();
  const { submitting } = useSignUp();
  const { control, getValues, isDisableSubmit, onSubmitForm } = useSignUpForm();
  return (
    <>
      <SignUpFormAccountType control={control} disabled={submitting} />
      <SignUpFormCountry control={control} disabled={submitting} />
      <FormTextInput
        name="email"
        control={control}
        label={t("Email")}
        placeholder={t("Enter email")}
        keyboardType="email-address"
        autoComplete="email"
        readOnly={submitting}
        testID={EDataTestId.SIGN_UP_EMAIL_INPUT}
      />
      <SignUpEmailVerification
        control={control}
        disabled={submitting}
        latestEmail={() => getValues("email")}
      />
      <FormTextInput
        name="password"
        control={control}
        label={t("Password")}
        placeholder={t("Enter password")}
        secureTextEntry
        autoComplete="new-password"
        readOnly={submitting}
        testID={EDataTestId.SIGN_UP_PASSWORD_INPUT}
      />
      <SignUpFormAcknowledgement control={control} disabled={submitting} />
      <Button
        loading={submitting}
        disabled={isDisableSubmit}
        testID={EDataTestId.SIGN_UP_PROCEED_KYC_BUTTON}
        onPress={() => void onSubmitForm()}
      >
        {t("CREATE ACCOUNT")}
      </Button>
    </>
  );
}

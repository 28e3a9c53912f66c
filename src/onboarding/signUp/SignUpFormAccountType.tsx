import { useController } from "react-hook-form";
import { View } from "react-native";

import { t } from "../../core/language/translation";
import { ECustomerType } from "../../model/session";
import { ActionSheet } from "../../ui/sheets/ActionSheet";
import { EDataTestId } from "../../ui/testIds";
import type { SignUpFieldProps } from "./signUpSchema";

const testID = EDataTestId.ACCOUNT_TYPE_OPTIONS;

const ACCOUNT_TYPE_OPTIONS = [
  { label: () => t("Individual"), value: ECustomerType.INDIVIDUAL, testID },
  { label: () => t("Corporate"), value: ECustomerType.CORPORATE, testID },
];

export function SignUpFormAccountType({ control, disabled }: SignUpFieldProps) {
  const { field } = useController({ control, name: "customerType" });
  return (
    <View>
      <ActionSheet
        title={t("Account Type")}
        options={ACCOUNT_TYPE_OPTIONS}
        value={field.value}
        disabled={disabled}
        testID={EDataTestId.SIGN_UP_ACCOUNT_TYPE}
        onChange={field.onChange}
      />
    </View>
  );
}

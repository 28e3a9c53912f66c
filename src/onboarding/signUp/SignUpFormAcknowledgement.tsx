import { useWatch } from "react-hook-form";

import { useCompanyWithKeys } from "../../core/company/company";
import { useTranslation } from "../../core/language/translation";
import { FormCheckbox } from "../../ui/fields/formFields";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { AndroidText } from "../../ui/text/AndroidText";
import { textStyles } from "../../ui/text/textStyles";
import { DocumentLink } from "../shared/DocumentLink";
import type { SignUpFieldProps } from "./signUpSchema";

/** The check box by which the broker's three documents are accepted. */
export function SignUpFormAcknowledgement({ control, disabled }: SignUpFieldProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { company } = useCompanyWithKeys(["company"]);
  const isChecked = useWatch({ control, name: "tncAcknowledged" });

  const link = (label: string, url: string | undefined, testID: string) => (
    <DocumentLink url={url} testID={testID} style={styles.link}>
      {label}
    </DocumentLink>
  );

  return (
    <FormCheckbox
      name="tncAcknowledged"
      control={control}
      disabled={disabled}
      testID={
        isChecked
          ? EDataTestId.SIGN_UP_ACKNOWLEDGE_CHECKED
          : EDataTestId.SIGN_UP_ACKNOWLEDGE_UNCHECKED
      }
    >
      <AndroidText style={styles.paragraph}>
        {t("I confirm that I've read, understood and agree with")}{" "}
        {link(t("Terms and Conditions"), company?.marketloomMemberTncUrl, EDataTestId.SIGN_UP_TNC)},{" "}
        {link(
          t("Privacy Policy"),
          company?.marketloomMemberPolicyUrl,
          EDataTestId.SIGN_UP_PRIVACY_POLICY,
        )}{" "}
        {t("and")}{" "}
        {link(
          "Risk Disclosure Document", // its name in every language
          company?.marketloomMemberRiskDisclosureUrl,
          EDataTestId.SIGN_UP_RISK_DISCLOSURE,
        )}
        .
      </AndroidText>
    </FormCheckbox>
  );
}

const useStyles = createStyles(({ colors }) => ({
  paragraph: { flexShrink: 1, ...textStyles.bodySmall, color: colors.text[1] },
  link: { color: colors.text[1], textDecorationLine: "underline" },
}));

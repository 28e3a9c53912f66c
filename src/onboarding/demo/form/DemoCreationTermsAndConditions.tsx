import { useCompanyWithKeys } from "../../../core/company/company";
import { convertSize } from "../../../core/device";
import { useTranslation } from "../../../core/language/translation";
import { createStyles } from "../../../ui/styles";
import { EDataTestId } from "../../../ui/testIds";
import { AndroidText } from "../../../ui/text/AndroidText";
import { textStyles } from "../../../ui/text/textStyles";
import { DocumentLink } from "../../shared/DocumentLink";

export function DemoCreationTermsAndConditions() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { company } = useCompanyWithKeys(["company"]);
  return (
    <AndroidText style={styles.paragraph}>
      {t('By selecting "Agree and continue" below, I agree to the')}{" "}
      <DocumentLink
        url={company?.marketloomMemberTncUrl}
        testID={EDataTestId.DEMO_ACCOUNT_CREATION_TNC}
        style={styles.link}
      >
        {t("Terms and Conditions")}
      </DocumentLink>{" "}
      {t("and")}{" "}
      <DocumentLink
        url={company?.marketloomMemberPolicyUrl}
        testID={EDataTestId.DEMO_ACCOUNT_CREATION_DPP}
        style={styles.link}
      >
        {t("Data Privacy Policy")}
      </DocumentLink>{" "}
      {t("for opening a demo account.")}
    </AndroidText>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  paragraph: {
    paddingHorizontal: mobile.basePaddingStart,
    paddingVertical: convertSize(16),
    ...textStyles.bodySmall,
  },
  link: { color: colors.primary, textDecorationLine: "underline" },
}));

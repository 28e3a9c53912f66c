import { t } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import { CustomTouchableOpacity } from "../buttons/CustomTouchableOpacity";
import { IoniconsIcon } from "../Icon";
import { AuthScreenHeader } from "../layout/AuthScreenHeader";
import { NavigationHeader } from "../layout/NavigationHeader";
import { ModalHeader } from "../modals/ModalHeader";
import { hitSlopFor } from "../sizes";
import { Section } from "./Section";

const nothing = () => undefined;

export function Headers() {
  const { theme } = useTheme();
  const action = (
    <CustomTouchableOpacity aria-label={t("Help Centre")} hitSlop={hitSlopFor(20)}>
      <IoniconsIcon name="ellipsis-vertical" color={theme.colors.text[0]} />
    </CustomTouchableOpacity>
  );
  return (
    <Section name="Headers">
      <NavigationHeader bordered autoPadding title={t("Order Details")} suffix={action} />
      <NavigationHeader
        bordered
        title={t("Please contact your account manager for more information")}
      />
      <NavigationHeader isBackButtonEnabled={false} title={t("Help Centre")} suffix={action} />
      <AuthScreenHeader title={t("Personal Information")} />
      <ModalHeader
        title={t("Order Details")}
        description="#10293"
        onClose={nothing}
        suffix={action}
      />
      <ModalHeader title={t("Order Details")} />
    </Section>
  );
}

import { View } from "react-native";
import type { ViewProps } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { Button, type ButtonProps } from "../../ui/buttons/Button";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";

export function StyledLoginForm(props: ViewProps) {
  const styles = useStyles();
  return <View {...props} style={styles.form} />;
}

export const StyledLoginFormField = View;

export function StyledLoginFormActions(props: ViewProps) {
  const styles = useStyles();
  return <View {...props} style={styles.actions} />;
}

export function StyledLoginFormButton(props: Omit<ButtonProps, "children">) {
  const { t } = useTranslation();
  return (
    <Button {...props} stretch testID={EDataTestId.LOGIN_SUBMIT}>
      {t("SIGN IN")}
    </Button>
  );
}

const useStyles = createStyles(() => ({
  form: { gap: convertSize(16), paddingTop: convertSize(20) },
  actions: { flexDirection: "row", paddingTop: convertSize(4) },
}));

import { useEffect } from "react";

import { useTranslation } from "../../core/language/translation";
import { authService } from "../../session/auth";
import { FormScreen } from "../shared/FormScreen";
import { AuthSignUpForm } from "./AuthSignUpForm";

/** Registers a live account. */
export function SignUpScreen() {
  const { t } = useTranslation();

  // A logout may have asked for this screen. Back on the login screen, it must not open again.
  useEffect(() => authService.resetNavigateToSignUpForm(), []);

  return (
    <FormScreen title={t("Sign Up")}>
      <AuthSignUpForm />
    </FormScreen>
  );
}

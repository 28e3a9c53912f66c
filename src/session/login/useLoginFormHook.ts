import { useEffect, useLayoutEffect, useRef, useState } from "react";

import { ECommonResponseCode } from "../../core/api/responseCodes";
import { companyService } from "../../core/company/company";
import { validateCompanyAccess } from "../../core/company/companyAccess";
import { DEMO_LOGINS, ELoginMethod } from "../../model/session";
import type { ELoginAs } from "../../model/session";
import { deviceFacts } from "../../platform/deviceFacts";
import { AlertManager } from "../../ui/alert";
import { authService, useAuthWithKeys } from "../auth";
import { syncBiometricCredentials } from "../biometrics/biometricLogin";
import { getLoginCredentials } from "./loginCredentials";
import type { LoginFormValues } from "./loginCredentials";

export type SetFieldValue = (name: keyof LoginFormValues, value: string) => void;

const emptyForm: LoginFormValues = {
  userId: "",
  password: "",
  email: "",
  countryKey: "",
  phoneNumber: "",
  verificationCode: "",
};

/**
 * What is typed on the login screen. The remembered or just created credentials are filled in once
 * for each request, so that they never replace what the user has typed since.
 */
export function useLoginFormHook({
  selectedTab,
  loginMethod,
}: {
  selectedTab: ELoginAs;
  /** That of the form on display, whatever the session was told before. */
  loginMethod: ELoginMethod;
}) {
  const [values, setValues] = useState(emptyForm);
  /** With the keys that came after the last render: "Go" may follow the last one at once. */
  const latest = useRef(values);
  useLayoutEffect(() => {
    latest.current = values;
  }, [values]);
  const [filledFor, setFilledFor] = useState("");
  const { loading, usernamePrefilled, passwordPrefilled, ...remembered } = useAuthWithKeys([
    "loading",
    "usernamePrefilled",
    "passwordPrefilled",
    "usernamePrefilledFromStorage",
    "passwordPrefilledFromStorage",
  ]);
  const isDemo = DEMO_LOGINS.includes(selectedTab);
  const isReady = useRememberedCredentials(isDemo);

  // Another tab, or a demo account that was created on another screen meanwhile.
  const occasion = [selectedTab, usernamePrefilled, passwordPrefilled].join("\n");
  if (isReady && filledFor !== occasion && !loading) {
    const userId = isDemo ? usernamePrefilled : remembered.usernamePrefilledFromStorage;
    const password = isDemo ? passwordPrefilled : remembered.passwordPrefilledFromStorage;
    setFilledFor(occasion);
    setValues({ ...values, userId: userId ?? "", password: password ?? "" });
  }

  const change = (changed: LoginFormValues) => {
    latest.current = changed;
    setValues(changed);
  };

  const setFieldValue: SetFieldValue = (name, value) => {
    setFilledFor(occasion);
    change({ ...latest.current, [name]: value });
  };

  const submitForm = async () => {
    const { userId, password } = getLoginCredentials({ loginMethod, ...latest.current });
    if (!userId || !password) return;

    const keepsPassword = loginMethod === ELoginMethod.PASSWORD && !isDemo;
    const result = await authService.login({
      userId,
      password,
      deviceId: await deviceFacts.uniqueId(),
      disableChangeLang: true,
      onBeforeSuccess: keepsPassword ? () => syncBiometricCredentials(userId, password) : undefined,
    });
    const isExpired = result.code === ECommonResponseCode.KW_1005;
    if (result.success || (isExpired && areLinksTellingOfExpiry())) return;
    // Without a request, as for an account number that is none, it answers the tap at once.
    AlertManager().alert({ kind: result.error ? "outcome" : "answer", message: result.message });
  };

  return {
    isReady,
    values,
    latestValues: () => latest.current,
    setFieldValue,
    submitForm,
    /** For another way to sign in to the same account. */
    startAnew: () => {
      change(emptyForm);
      setFilledFor("");
    },
  };
}

/** Some brokers have links below the form that tell of an expired demo account and lead to another. */
function areLinksTellingOfExpiry() {
  const access = validateCompanyAccess(companyService.context.company);
  return access.hasExperienceAccess && access.hasDemoAccountCreation;
}

/** Whether it's known what to fill the form with, even if that is nothing. */
function useRememberedCredentials(isDemo: boolean) {
  const [isKnown, setIsKnown] = useState(false);
  useEffect(() => {
    void authService.presetTextFields().finally(() => setIsKnown(true));
  }, [isDemo]);
  return isKnown;
}

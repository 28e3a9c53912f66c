import { useEffect, useState } from "react";

import { isValidEmail, isValidOtp } from "../../../core/input/validators";
import { ELoginMethod, EOTPType } from "../../../model/session";
import { getDialCodeFromCountryKey } from "../../countries/countries";
import type { LoginFormValues } from "../loginCredentials";

export const mapLoginSubTabToOTPType = (method: ELoginMethod): EOTPType | undefined => {
  if (method === ELoginMethod.EMAIL) return EOTPType.EMAIL;
  return method === ELoginMethod.SMS ? EOTPType.SMS : undefined;
};

type CheckPhoneNumber = (dialCode: string, phoneNumber: string) => boolean;

/** Empty fields aren't wrong, but nothing can be sent without them. */
export function checkOtpForm(
  loginMethod: ELoginMethod,
  { email, countryKey, phoneNumber, verificationCode }: LoginFormValues,
  isPhoneNumberValid: CheckPhoneNumber,
) {
  const dialCode = getDialCodeFromCountryKey(countryKey);
  const hasBoth = dialCode !== "" && phoneNumber !== "";
  const hasNeither = dialCode === "" && phoneNumber === "";

  const isEmailError = email !== "" && !isValidEmail(email);
  const isPhoneNumberError = hasBoth ? !isPhoneNumberValid(dialCode, phoneNumber) : !hasNeither;
  const isVerificationCodeError = verificationCode !== "" && !isValidOtp(verificationCode);
  const isDisabledVerification =
    loginMethod === ELoginMethod.EMAIL
      ? email === "" || isEmailError
      : dialCode === "" || isPhoneNumberError;
  return {
    isEmailError,
    isPhoneNumberError,
    isVerificationCodeError,
    isDisabledVerification,
    isDisabledSubmit: isDisabledVerification || verificationCode === "" || isVerificationCodeError,
  };
}

export function useLoginOtpFormHook({
  loginMethod,
  values,
}: {
  loginMethod: ELoginMethod;
  values: LoginFormValues;
}) {
  // The numbering plans of all countries are as large as the rest of the sign-in screen.
  const [validate, setValidate] = useState<{ isPhoneNumberValid: CheckPhoneNumber }>();
  useEffect(() => {
    if (loginMethod !== ELoginMethod.SMS) return;
    import("../../../core/input/phoneNumber").then(
      ({ validatePhoneNumber }) => setValidate({ isPhoneNumberValid: validatePhoneNumber }),
      // The broker checks the number in any case.
      () => setValidate({ isPhoneNumberValid: () => true }),
    );
  }, [loginMethod]);

  return checkOtpForm(loginMethod, values, validate?.isPhoneNumberValid ?? (() => true));
}

import { StyleSheet, View } from "react-native";

import { useCompanyWithKeys } from "../../core/company/company";
import { ELoginAs, ELoginMethod } from "../../model/session";
import { onDemand } from "../../ui/loading/onDemand";
import { usePrepareSoon } from "../../ui/loading/usePrepareSoon";
import { authService, useAuthWithKeys } from "../auth";
import { AuthLoginForm } from "./AuthLoginForm";
import { LoginSubTab } from "./LoginSubTab";
import { useLoginFormHook } from "./useLoginFormHook";

/** With all countries in a list: most users sign in with their password. */
const LoginOtpForm = onDemand(async () => (await import("./otp/LoginOtpForm")).LoginOtpForm);

/** The form of the chosen way to sign in. It holds what is typed, so a key renders nothing around it. */
export function LoginForms({ selectedTab }: { selectedTab: ELoginAs }) {
  const { company } = useCompanyWithKeys(["company"]);
  const { loginMethod } = useAuthWithKeys(["loginMethod"]);
  const hasCodes = selectedTab === ELoginAs.LIVE && company?.otpEnabled === true;
  const shownMethod = hasCodes ? loginMethod : ELoginMethod.PASSWORD;
  usePrepareSoon(hasCodes ? LoginOtpForm : undefined);
  const { isReady, startAnew, ...form } = useLoginFormHook({
    selectedTab,
    loginMethod: shownMethod,
  });

  return (
    <>
      {hasCodes && (
        <LoginSubTab
          selected={loginMethod}
          setSelected={(method) => {
            authService.setLoginMethod(method);
            authService.setInitialContext(false);
            startAnew();
          }}
        />
      )}
      <View aria-hidden={!isReady} style={!isReady && styles.unfilled}>
        {shownMethod === ELoginMethod.PASSWORD ? (
          <AuthLoginForm {...form} selectedTab={selectedTab} isShowSubTab={hasCodes} />
        ) : (
          <LoginOtpForm {...form} loginMethod={shownMethod} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  // Takes its room from the start, so that nothing below it jumps.
  unfilled: { opacity: 0 },
});

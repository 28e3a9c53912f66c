import { ApiRequest } from "../../core/api/request";
import { ECommonResponseCode, mapResponseCodeToMessage } from "../../core/api/responseCodes";
import { failed, failureOf, resultOf, succeeded, withData } from "../../core/api/result";
import type { Result } from "../../core/api/result";
import { openInAppBrowserWhenKnown } from "../../core/links";
import { Service, useService } from "../../core/state/service";
import { t } from "../../core/language/translation";
import { SingleFlight } from "../../core/state/singleFlight";
import { DEMO_LOGINS, ELoginAs } from "../../model/session";
import { secureStore } from "../../platform/secureStore";
import { authService } from "../auth";
import { forceSetBiometricPassword, getBiometricEnable } from "../biometrics/biometricLogin";
import { getRememberedCredentials } from "../login/credentials";
import { accountNumberOf } from "../login/loginKinds";
import type { ChangePasswordValues } from "./passwordRules";
import { aRecord, aText } from "../../core/api/shapes";

export const changePassword = (body: {
  oldPassword: string;
  newPassword: string;
  confirmPassword: string;
}) => ApiRequest.patch("/api/auth/v1/password", body);

/** A page of the broker's customer system. */
export const fetchPasswordUrl = () =>
  ApiRequest.get("/api/account/v1/password/url", {
    expects: aRecord<{ url: string }>({ url: aText }),
  });

class ChangePasswordService extends Service<{ loading: boolean }> {
  private readonly changing = new SingleFlight<Result>();
  private readonly openingPage = new SingleFlight<Result>();

  constructor() {
    super();
    this.context = { loading: false };
  }

  onMobileSubmit(values: ChangePasswordValues): Promise<Result> {
    return this.changing.run(() => this.change(values));
  }

  private async change(values: ChangePasswordValues): Promise<Result> {
    const { oldPassword, newPassword, confirmNewPassword: confirmPassword } = values;
    if (newPassword === oldPassword) {
      return failed(t("New password and old password are the same"));
    }
    if (newPassword !== confirmPassword) {
      const code = ECommonResponseCode.D2E_1002;
      return failed(mapResponseCodeToMessage(code), code);
    }
    this.context.loading = true;
    try {
      await changePassword({ oldPassword, newPassword, confirmPassword });
      // The broker has changed it, whatever the device can remember of that.
      await this.followOnDevice(values).catch(() =>
        console.error("The new password couldn't be remembered"),
      );
      return succeeded(t("Account password has been updated successfully"));
    } catch (error) {
      return failureOf(error);
    } finally {
      this.context.loading = false;
    }
  }

  /**
   * The device may remember another login than the one whose password has changed: the user may have
   * signed in with a code, or switched to another account since.
   */
  private async followOnDevice({ oldPassword, newPassword }: ChangePasswordValues) {
    const { loginAs, selectedTradingAccount } = authService.context;
    if (DEMO_LOGINS.includes(loginAs)) return;
    const remembered = await getRememberedCredentials();
    if (remembered?.password !== oldPassword) return;
    const isSameLogin =
      loginAs === ELoginAs.LIVE ||
      accountNumberOf(remembered.userId) === selectedTradingAccount?.accountNumber;
    if (!isSameLogin) return;

    await secureStore.setPassword(newPassword);
    // The owner is asked while the app goes on.
    if (getBiometricEnable()) void forceSetBiometricPassword();
  }

  /** For brokers whose clients change their password on a page of the customer system. */
  openChangePasswordPage(): Promise<Result> {
    return this.openingPage.run(async () => {
      const asked = this.fetchChangePassworldUrl();
      openInAppBrowserWhenKnown(asked.then((page) => (page.success ? page.data?.url : undefined)));
      const result = await asked;
      return result.success ? succeeded() : result;
    });
  }

  async fetchChangePassworldUrl(): Promise<Result<{ url: string }>> {
    this.context.loading = true;
    const result = await resultOf(fetchPasswordUrl());
    this.context.loading = false;
    return withData(result);
  }
}

export const changePasswordService = new ChangePasswordService();

export const useChangePassword = () => useService(changePasswordService, (context) => context);

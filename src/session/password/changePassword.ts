import { ApiRequest } from "../../core/api/request";
import { ECommonResponseCode, mapResponseCodeToMessage } from "../../core/api/responseCodes";
import { failed, failureOf, resultOf, succeeded, withData } from "../../core/api/result";
import type { Result } from "../../core/api/result";
import { openInAppBrowserWhenKnown } from "../../core/links";
import { sessionEnded } from "../../core/state/lifecycle";
import { Service, useService } from "../../core/state/service";
import { t } from "../../core/language/translation";
import { SingleFlight } from "../../core/state/singleFlight";
import { DEMO_LOGINS, ELoginAs } from "../../model/session";
import { secureStore } from "../../platform/secureStore";
import { authService } from "../auth";
import type { AuthContext } from "../authState";
import { forceSetBiometricPassword, getBiometricEnable } from "../biometrics/biometricLogin";
import { getRememberedCredentials } from "../login/credentials";
import { accountNumberOf } from "../login/loginKinds";
import { watchUser } from "../watchUser";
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
  private readonly changing = new SingleFlight<Result | undefined>();
  private readonly openingPage = new SingleFlight<Result>();
  private logouts = 0;

  constructor() {
    super();
    this.context = { loading: false };
    sessionEnded.subscribe(() => {
      this.logouts += 1;
      this.changing.forget();
      this.openingPage.forget();
      this.context.loading = false;
    });
  }

  /** No result once another user has signed in: it's none of his business. */
  onMobileSubmit(values: ChangePasswordValues): Promise<Result | undefined> {
    return this.changing.run(() => this.change(values));
  }

  private async change(values: ChangePasswordValues): Promise<Result | undefined> {
    const { oldPassword, newPassword, confirmNewPassword: confirmPassword } = values;
    if (newPassword === oldPassword) {
      return failed(t("New password and old password are the same"));
    }
    if (newPassword !== confirmPassword) {
      const code = ECommonResponseCode.D2E_1002;
      return failed(mapResponseCodeToMessage(code), code);
    }
    const isAnotherUser = watchUser();
    const session = authService.getCurrentContext();
    const result = await this.whileLoading(async (): Promise<Result> => {
      try {
        await changePassword({ oldPassword, newPassword, confirmPassword });
        // The broker has changed it, whatever the device can remember of that.
        await this.followOnDevice(values, session, isAnotherUser).catch(() =>
          console.error("The new password couldn't be remembered"),
        );
        return succeeded(t("Account password has been updated successfully"));
      } catch (error) {
        return failureOf(error);
      }
    });
    return isAnotherUser() ? undefined : result;
  }

  private async whileLoading<Outcome>(request: () => Promise<Outcome>) {
    const { logouts } = this;
    this.context.loading = true;
    const outcome = await request();
    if (logouts === this.logouts) this.context.loading = false;
    return outcome;
  }

  /**
   * The device may remember another login than the one whose password has changed: the user may have
   * signed in with a code, or switched to another account. `session` is as it was when he asked.
   */
  private async followOnDevice(
    { oldPassword, newPassword }: ChangePasswordValues,
    { loginAs, selectedTradingAccount }: AuthContext,
    isAnotherUser: () => boolean,
  ) {
    if (DEMO_LOGINS.includes(loginAs)) return;
    const remembered = await getRememberedCredentials();
    if (remembered?.password !== oldPassword || isAnotherUser()) return;
    const isSameLogin =
      loginAs === ELoginAs.LIVE ||
      accountNumberOf(remembered.userId) === Number(selectedTradingAccount?.metatraderId);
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
    return withData(await this.whileLoading(() => resultOf(fetchPasswordUrl())));
  }
}

export const changePasswordService = new ChangePasswordService();

export const useChangePassword = () => useService(changePasswordService, (context) => context);

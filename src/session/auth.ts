import { mixpanelAnalysisService } from "../analytics/analytics";
import { ApiError } from "../core/api/apiError";
import { companyService } from "../core/company/company";
import { changeLanguage, getLanguage } from "../core/language/language";
import { mapResponseCodeToMessage, messageOf } from "../core/api/responseCodes";
import { getUseServiceWithSubscriptionKeys, useService } from "../core/state/service";
import { EStorageKey, setStoredValue, setToken } from "../core/storage";
import { t } from "../core/language/translation";
import { isRecord } from "../model/record";
import { DEMO_LOGINS, ELoginAs } from "../model/session";
import type { ELoginSource, LoginResult } from "../model/session";
import { AccountSwitching } from "./accounts/accountSwitching";
import { requestOtp, resetPassword } from "./authAPI";
import type { OtpRequest, OtpRequestResult, PasswordResetRequest } from "./authAPI";
import type { SessionResult } from "./authState";
import { rememberCredentials } from "./login/credentials";
import {
  getDemoLoginTypeFromCompanyAccess,
  getLiveLoginTypeFromCompanyAccess,
} from "./login/loginKinds";
import { getLoginResult } from "./login/loginRequests";

export type LoginOptions = {
  userId: string;
  /** Or the one-time code */
  password: string;
  deviceId: string;
  /** Runs after the broker has accepted the login and before its credentials are remembered. */
  onBeforeSuccess?: () => Promise<unknown>;
  disableChangeLang?: boolean;
};

const timeOf = (moment: unknown) =>
  typeof moment === "string" || typeof moment === "number" ? new Date(moment).getTime() : undefined;

/** Who is signed in, and on which trading account. */
class AuthService extends AccountSwitching {
  private runningLogin?: Promise<SessionResult>;
  private resetPasswordAbortController?: AbortController;

  readonly getLiveLoginTypeFromCompanyAccess = getLiveLoginTypeFromCompanyAccess;
  readonly getDemoLoginTypeFromCompanyAccess = getDemoLoginTypeFromCompanyAccess;

  /** At the app's start: resumes the session that the stored token belongs to, if it still runs. */
  async init(source: ELoginSource) {
    this.context.source = source;
    await this.reinit();
  }

  async reinit() {
    this.context.splashLoading = true;
    await this.fetchAccounts();
    this.context.splashLoading = false;
  }

  /** Ends when the main screens can show. Called while a login runs, it gives that one's result. */
  login(options: LoginOptions): Promise<SessionResult> {
    this.runningLogin ??= this.signIn(options).finally(() => {
      this.runningLogin = undefined;
    });
    return this.runningLogin;
  }

  private async signIn(options: LoginOptions): Promise<SessionResult> {
    const { source, loginAs, loginMethod } = this.context;
    const { userId, password, deviceId } = options;
    if (!source) return { message: "Source not found" };

    if (!options.disableChangeLang) void changeLanguage({ language: getLanguage() });
    this.context.loginErrorCode = undefined;
    this.context.loading = true;

    const loginType = companyService.context.company?.otpEnabled ? loginMethod : undefined;
    const values = { source, userId, password, deviceId, loginType };
    try {
      const answer = await getLoginResult(loginAs, values);
      if (!answer) return this.loginFailed(mapResponseCodeToMessage("D2E_1001"));
      if (!answer.result) return this.loginFailed(t("Unexpected error"));

      const isByCode = loginAs === ELoginAs.LIVE && Boolean(loginType);
      const isRemembered = !isByCode && !DEMO_LOGINS.includes(loginAs);
      await this.handleLoginResult(answer.result, options, isRemembered);
      return { success: true, message: t("Success") };
    } catch (error) {
      return this.loginFailed(this.explainRefusal(error));
    }
  }

  private loginFailed(message: string): SessionResult {
    this.setInteractable();
    return { message };
  }

  private explainRefusal(error: unknown) {
    if (!(error instanceof ApiError)) return messageOf(error);
    const { code, message, result } = error;
    if (code === "A_1013" && isRecord(result)) {
      this.context.lockedUntil = timeOf(result["lockedUntil"]);
    }
    if (code === "KW_1005") this.context.loginErrorCode = code;
    return mapResponseCodeToMessage(code === "400" ? "A_1006" : code, message);
  }

  private async handleLoginResult(
    { token, user }: LoginResult,
    { userId, password, onBeforeSuccess }: LoginOptions,
    isRemembered: boolean,
  ) {
    if (user) mixpanelAnalysisService.user.login(user);
    // Biometric login compares with the credentials of the login before, so it comes first. The
    // broker has said yes: nothing that fails on the device may keep the user out.
    await onBeforeSuccess?.().catch(() => console.error("A step before the login's end failed"));
    if (isRemembered) {
      await rememberCredentials({ userId, password }).catch(() =>
        console.error("The credentials of this login couldn't be kept"),
      );
    }
    setToken(token);
    setStoredValue(EStorageKey.SHOULD_FETCH_FEATURE_ANNOUNCEMENTS_API, true);
    await this.fetchAccounts();
  }

  async requestOtp(request: OtpRequest): Promise<SessionResult<OtpRequestResult>> {
    this.context.requestOtpLoading = true;
    try {
      const { result } = await requestOtp(request);
      if (!result) return { message: t("Unexpected error") };
      const message = t(
        "Verification code has been sent successfully. Please check your email or SMS.",
      );
      return { success: true, message, data: result };
    } catch (error) {
      return { message: messageOf(error) };
    } finally {
      this.context.requestOtpLoading = false;
    }
  }

  /** A further request cancels the one before. */
  async resetPassword(request: PasswordResetRequest): Promise<SessionResult> {
    this.resetPasswordAbortController?.abort();
    const controller = new AbortController();
    this.resetPasswordAbortController = controller;
    this.context.loadingResetPassword = true;
    try {
      const { result } = await resetPassword(request, controller.signal);
      return result ? { success: true, message: "Success" } : { message: t("Unexpected error") };
    } catch (error) {
      return { message: messageOf(error) };
    } finally {
      if (!controller.signal.aborted) this.context.loadingResetPassword = false;
    }
  }
}

export const authService = new AuthService();

export const useAuth = () => useService(authService, (context) => context);
export const useAuthWithKeys = getUseServiceWithSubscriptionKeys(authService);

export type { OtpRequest, OtpRequestResult, PasswordResetRequest } from "./authAPI";
export type { AuthContext, SessionResult } from "./authState";
export type { SwitchListener } from "./accounts/accountSwitching";
export type { LogoutOptions } from "./lifecycle/sessionEnd";

import type { CompanyAccess } from "../core/companyAccess";
import { getUseServiceWithSubscriptionKeys, useService } from "../core/service";
import type {
  ELoginAs,
  ELoginSource,
  TradingAccount,
  TradingAccountBalances,
  TradingAccountIdentity,
} from "../model/session";
import type { OtpRequest, OtpRequestResult, PasswordResetRequest } from "./authAPI";
import { AuthState } from "./authState";
import type { SessionResult } from "./authState";

export type { AuthContext, SessionResult } from "./authState";
export type { OtpRequest, OtpRequestResult, PasswordResetRequest } from "./authAPI";

export type LoginOptions = {
  userId: string;
  /** Or the one-time code */
  password: string;
  deviceId: string;
  /** Runs after the broker has accepted the login and before its credentials are remembered. */
  onBeforeSuccess?: () => Promise<unknown>;
  disableChangeLang?: boolean;
};

export type LogoutOptions = {
  loginAsDemo?: boolean;
  loginAsLive?: boolean;
  navigateToSignUpForm?: boolean;
  clearSettings?: boolean;
  refetchCompanyProfile?: boolean;
};

/** Hears the end of an account switch, exactly once. `code` is that of a refusal. */
export type SwitchListener = (success: boolean, message: string, code?: string) => void;

const unfinished = (): never => {
  throw new Error("Under construction");
};

class AuthService extends AuthState {
  init = async (_source: ELoginSource): Promise<void> => unfinished();
  reinit = async (): Promise<void> => unfinished();
  login = async (_options: LoginOptions): Promise<SessionResult> => unfinished();
  requestOtp = async (_request: OtpRequest): Promise<SessionResult<OtpRequestResult>> =>
    unfinished();
  resetPassword = async (_request: PasswordResetRequest): Promise<SessionResult> => unfinished();

  getLiveLoginTypeFromCompanyAccess = (
    _access: Pick<CompanyAccess, "mt5LiveLoginConfig" | "mt4LiveLoginConfig">,
  ): ELoginAs | undefined => unfinished();
  getDemoLoginTypeFromCompanyAccess = (
    _access: Pick<CompanyAccess, "mt5DemoLoginConfig" | "mt4DemoLoginConfig">,
  ): ELoginAs | undefined => unfinished();

  presetTextFields = async (): Promise<void> => unfinished();
  setPrefilledValueDemoAccount = (_userId?: string, _password?: string): void => unfinished();
  setPrefilledValueLiveAccount = (_userId?: string, _password?: string): void => unfinished();
  resetPrefilledValues = (): void => unfinished();

  fetchAccounts = async (): Promise<void> => unfinished();
  /** Rejects with the request's `ApiError`. */
  refetch = async (): Promise<void> => unfinished();
  fetchAccountBalance = async (): Promise<void> => unfinished();
  /** Figures of another account than the selected one change nothing. */
  updateAccountBalances = (
    _account: TradingAccountIdentity,
    _update: TradingAccountBalances,
  ): void => unfinished();
  nativeSwitchTradingAccount = async (_switch: {
    tradingAccount: TradingAccount;
    onSuccess: SwitchListener;
  }): Promise<SessionResult> => unfinished();
  updateAccountLanguage = async (_onError?: (message: string) => void): Promise<void> =>
    unfinished();

  checkSession = async (): Promise<void> => unfinished();
  logout = async (_options?: LogoutOptions): Promise<SessionResult> => unfinished();
  logoutUserWithoutPrefilledValue = (): void => unfinished();
}

export const authService = new AuthService();

export const useAuth = () => useService(authService, (context) => context);
export const useAuthWithKeys = getUseServiceWithSubscriptionKeys(authService);

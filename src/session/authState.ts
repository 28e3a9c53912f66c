import { Service } from "../core/state/service";
import { ELoginAs, ELoginMethod } from "../model/session";
import type {
  ELoginSource,
  TradingAccount,
  TradingAccountBalances,
  UserProfile,
} from "../model/session";

export type AuthContext = {
  /** The kind of login that the login screen shows and the session uses. */
  loginAs: ELoginAs;
  /** How a company login names the user. */
  loginMethod: ELoginMethod;
  source?: ELoginSource;
  /** The session has become usable once. */
  ready: boolean;
  /** From a login's start until its main screens can show, and while the accounts are read again. */
  loading: boolean;
  /** The start waits for the accounts: the launch image stays. */
  splashLoading: boolean;
  /** Signed in; stays so while a lost connection is tried again. */
  authenticated: boolean;
  switchAccountLoading: boolean;
  /** From the tap on "LOG OUT" until the broker knows, or can't be reached. */
  loggingOut: boolean;
  /** The login screen takes its tab from the broker's settings, else from `loginAs`. */
  initialContext: boolean;
  /** The login screen opens the sign-up form when it next gains focus. */
  navigateToSignUpForm: boolean;
  /** For the demo form, after a demo account was created. */
  usernamePrefilled?: string;
  passwordPrefilled?: string;
  /** For the live form, remembered from the last login. */
  usernamePrefilledFromStorage?: string;
  passwordPrefilledFromStorage?: string;
  /** The account is locked until then, in epoch milliseconds. */
  lockedUntil?: number;
  /** "KW_1005" after a login to an expired demo account. */
  loginErrorCode?: string;
  loadingResetPassword: boolean;
  requestOtpLoading: boolean;
  userProfile?: UserProfile;
  selectedTradingAccount?: TradingAccount;
  /** Fresher than the figures inside `selectedTradingAccount`. */
  selectedTradingAccountBalances?: TradingAccountBalances;
};

/** The session's record and its small setters. */
export class AuthState extends Service<AuthContext> {
  constructor() {
    super();
    this.context = {
      loginAs: ELoginAs.LIVE,
      loginMethod: ELoginMethod.PASSWORD,
      source: undefined,
      ready: false,
      loading: false,
      splashLoading: false,
      authenticated: false,
      switchAccountLoading: false,
      loggingOut: false,
      initialContext: true,
      navigateToSignUpForm: false,
      usernamePrefilled: undefined,
      passwordPrefilled: undefined,
      usernamePrefilledFromStorage: undefined,
      passwordPrefilledFromStorage: undefined,
      lockedUntil: undefined,
      loginErrorCode: undefined,
      loadingResetPassword: false,
      requestOtpLoading: false,
      userProfile: undefined,
      selectedTradingAccount: undefined,
      selectedTradingAccountBalances: undefined,
    };
  }

  setLoginAs(kind: ELoginAs) {
    this.context.loginAs = kind;
  }

  setLoginMethod(method: ELoginMethod) {
    this.context.loginMethod = method;
  }

  setInitialContext(flag: boolean) {
    this.context.initialContext = flag;
  }

  resetloginErrorCode() {
    this.context.loginErrorCode = undefined;
  }

  resetNavigateToSignUpForm() {
    this.context.navigateToSignUpForm = false;
  }

  /** The root component is gone; the next one starts behind the launch image. */
  resetWhenRootUnmounted() {
    this.context.splashLoading = true;
  }

  setUserProfile(profile: UserProfile | undefined) {
    this.context.userProfile = profile && { ...profile };
  }

  setPrefilledValueDemoAccount(userId?: string, password?: string) {
    this.context.usernamePrefilled = userId;
    this.context.passwordPrefilled = password;
  }

  setPrefilledValueLiveAccount(userId?: string, password?: string) {
    this.context.usernamePrefilledFromStorage = userId;
    this.context.passwordPrefilledFromStorage = password;
  }

  resetPrefilledValues() {
    this.setPrefilledValueDemoAccount();
    this.setPrefilledValueLiveAccount();
  }

  /** An account switch has an end of its own. */
  setInteractable() {
    this.context.ready = true;
    this.context.loading = false;
  }
}

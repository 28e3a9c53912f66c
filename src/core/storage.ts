import type { EVolumeMode } from "../model/order";
import { isRecord } from "../model/record";
import type { TradingAccountIdentity } from "../model/session";
import { keyValueStore } from "../platform/keyValueStore";
import { secureStore } from "../platform/secureStore";
import { raiseSessionNumber } from "./state/lifecycle";

/** What the app keeps on the device from one start to the next. The password and the token aren't among it. */
export const EStorageKey = {
  USER_ID: "user_id",
  LANGUAGE: "language",
  LANGUAGE_UNSENT: "language_unsent",
  INDICATORS: "indicators",
  THEME_SCHEME: "theme_scheme",
  SEARCH_HISTORY: "search_history",
  TRADING_ACCOUNT_IDENTITY: "trading_account_identity",
  META_TRADER_GROUP: "meta_trader_group",
  BIOMETRICS_ENABLE: "biometrics_enable",
  TRADE_SUBSCRIPTION: "trade_subscription",
  MARKET_SUBSCRIPTION: "market_subscription",
  ASK_PRICE_VISIBLE: "ASK_PRICE_VISIBLE",
  REMEMBER_ME: "REMEMBER_ME",
  LOGIN_WANTED: "login_wanted",
  LOGIN_IS_OWN: "login_is_own",
  VOLUME_MODE_PREFERENCE: "VOLUME_MODE_PREFERENCE",
  FCM_TOPICS: "FCM_TOPICS",
  SHOULD_FETCH_FEATURE_ANNOUNCEMENTS_API: "SHOULD_FETCH_FEATURE_ANNOUNCEMENTS_API",
  SHOW_ALL_SYMBOLS: "SHOW_ALL_SYMBOLS",
  RESTARTED_FOR_RTL: "RESTARTED_FOR_RTL",
} as const;
export type EStorageKey = (typeof EStorageKey)[keyof typeof EStorageKey];

const text = (value: unknown) => (typeof value === "string" ? value : undefined);
/** Some brokers write ids as texts. */
const number = (value: unknown) => {
  const figure = typeof value === "string" && value.trim() !== "" ? Number(value) : value;
  return typeof figure === "number" && Number.isFinite(figure) ? figure : undefined;
};
const flag = (value: unknown) => (typeof value === "boolean" ? value : undefined);
const texts = (value: unknown) =>
  Array.isArray(value) ? value.filter((entry) => typeof entry === "string") : undefined;

type StoredValues = {
  user_id: string;
  language: string;
  /** The broker doesn't know of the chosen language yet. */
  language_unsent: boolean;
  indicators: string[];
  theme_scheme: string;
  search_history: string[];
  trading_account_identity: TradingAccountIdentity;
  meta_trader_group: string;
  biometrics_enable: boolean;
  trade_subscription: string;
  market_subscription: string;
  ASK_PRICE_VISIBLE: boolean;
  REMEMBER_ME: boolean;
  /** "Remember me" was ticked at the login whose user and password are remembered. */
  login_wanted: boolean;
  /** The user and password remembered are those of the running session. */
  login_is_own: boolean;
  VOLUME_MODE_PREFERENCE: EVolumeMode;
  FCM_TOPICS: string;
  SHOULD_FETCH_FEATURE_ANNOUNCEMENTS_API: boolean;
  /** By account: its order lists show the orders of all symbols. */
  SHOW_ALL_SYMBOLS: Record<string, boolean>;
  /** The direction that the last restart was to bring. Absent once a run has had its right one. */
  RESTARTED_FOR_RTL: boolean;
};

/** A value in another form, from an older version of the app, counts as never written. */
const readers: { [Key in EStorageKey]: (value: unknown) => StoredValues[Key] | undefined } = {
  user_id: text,
  language: text,
  language_unsent: flag,
  indicators: texts,
  theme_scheme: text,
  search_history: texts,
  trading_account_identity: (value) => {
    if (!isRecord(value)) return undefined;
    const [metatraderId, serverId] = [number(value.metatraderId), number(value.serverId)];
    return metatraderId === undefined ? undefined : { metatraderId, serverId };
  },
  meta_trader_group: text,
  biometrics_enable: flag,
  trade_subscription: text,
  market_subscription: text,
  ASK_PRICE_VISIBLE: flag,
  REMEMBER_ME: flag,
  login_wanted: flag,
  login_is_own: flag,
  VOLUME_MODE_PREFERENCE: (value) => (value === 0 || value === 1 ? value : undefined),
  FCM_TOPICS: text,
  SHOULD_FETCH_FEATURE_ANNOUNCEMENTS_API: flag,
  SHOW_ALL_SYMBOLS: (value) => {
    if (!isRecord(value)) return undefined;
    const flags: Record<string, boolean> = {};
    for (const [account, shown] of Object.entries(value)) {
      if (typeof shown !== "boolean") return undefined;
      flags[account] = shown;
    }
    return flags;
  },
  RESTARTED_FOR_RTL: flag,
};

export const getStoredValue = <Key extends EStorageKey>(key: Key): StoredValues[Key] | undefined =>
  readers[key](keyValueStore.getItem(key));

export const setStoredValue = <Key extends EStorageKey>(key: Key, value: StoredValues[Key]) =>
  keyValueStore.setItem(key, value);

export const removeStoredValue = (key: EStorageKey) => keyValueStore.removeItem(key);

/** Earlier versions kept the token where anyone with the phone in hand could read it. */
const FORMER_TOKEN_NAME = "token";

/** Ends before the first request leaves. */
export async function loadToken() {
  await secureStore.open();
  const former = text(keyValueStore.getItem(FORMER_TOKEN_NAME));
  if (former && !secureStore.getToken()) secureStore.setToken(former);
  keyValueStore.removeItem(FORMER_TOKEN_NAME);
}

/** That of a session that is being ended. It's stored no more, but the session's last requests need it. */
let leavingToken = "";

/** The login token, "" while nobody is signed in. */
export const getToken = () => leavingToken || secureStore.getToken();

/** At a logout's start: the next run finds nobody signed in, even if this one never gets to the end. */
export function forgetStoredToken() {
  leavingToken = getToken();
  secureStore.setToken("");
}

/** A login, an account switch or, with "", a logout. Answers still under way belong to the session before. */
export function setToken(token: string) {
  raiseSessionNumber();
  leavingToken = "";
  secureStore.setToken(token);
}

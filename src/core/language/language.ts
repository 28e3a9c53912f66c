import { cookies } from "../../platform/cookies";
import { layoutDirection } from "../../platform/layoutDirection";
import { restart } from "../../platform/restart";
import { apiDomainChanged, configService } from "../api/domains";
import { EStorageKey, getStoredValue, removeStoredValue, setStoredValue } from "../storage";
import { prepareDateLocale, setDateLocale } from "../time/dates";
import {
  ARABIC,
  FALLBACK_LANG_OPTION,
  LANG_OPTIONS,
  dateLocaleOf,
  mapTLangToLangQuery,
} from "./languages";
import type { LanguageCode } from "./languages";
import { prepareLanguage, showLanguage } from "./translation";

export const getLanguageFromStorage = () => getStoredValue(EStorageKey.LANGUAGE);

/** The stored language as one of the app's; "zh" is "zh_CN". */
export const getUserLanguage = (): LanguageCode | undefined => {
  const stored = getLanguageFromStorage();
  return stored ? LANG_OPTIONS.find(({ value }) => value.startsWith(stored))?.value : undefined;
};

export const getLanguage = (): LanguageCode => getUserLanguage() ?? FALLBACK_LANG_OPTION.value;

export const isRTL = () => getUserLanguage() === ARABIC;

export const getQueryLangFromTLang = () => mapTLangToLangQuery(getLanguage());

/** The language last switched to. */
let lang: string = getLanguage();
/** The direction that this run began in, or that its restart will bring. */
let isLaidOutRTL = isRTL();
let initialLanguageChanged = false;
let restartAfterTurn = () => {};

export const retrieveDayLocale = () => dateLocaleOf(lang) ?? "en";

export const changeDayLocale = (code: string) => {
  const locale = dateLocaleOf(code);
  if (locale) setDateLocale(locale);
};

/** Its texts and its way to write dates, side by side. Never rejects. */
export const loadLanguage = (code: string) =>
  Promise.all([prepareLanguage(code), prepareDateLocale(dateLocaleOf(code) ?? "en")]);

const setLanguageCookie = (code: string) =>
  cookies.set(configService.getCurrentApiDomain(), "lang", code);

export const saveLanguagePreference = (code: string) => {
  setStoredValue(EStorageKey.LANGUAGE, code);
  setLanguageCookie(code);
};

apiDomainChanged.subscribe(() => {
  const stored = getLanguageFromStorage();
  if (stored) setLanguageCookie(stored);
});

type LanguageSwitch = {
  language: string;
  shouldStore?: boolean;
  /** Runs once the language is stored, and before a restart. */
  updateLanguageCallback?: () => Promise<unknown>;
};

/**
 * Ends when every step has; rejects only if the callback does. What is stored and shown is decided
 * by the later of two switches that overlap, however long their texts take to come.
 */
export const changeLanguage = async ({
  language,
  shouldStore = true,
  updateLanguageCallback,
}: LanguageSwitch) => {
  lang = language;
  if (shouldStore) saveLanguagePreference(language);

  await loadLanguage(language);
  if (lang === language) {
    changeDayLocale(language);
    showLanguage(language);
  }

  await updateLanguageCallback?.();
  const isLatest = lang === language;
  const turnsRound = isLaidOutRTL !== (language === ARABIC);
  if (!turnsRound || !isLatest || !initialLanguageChanged || !shouldStore) return;
  isLaidOutRTL = !isLaidOutRTL;
  restartAfterTurn();
};

/** The first switch of a run, once the company's default is known. Later calls do nothing. */
export const initialLanguageChange = (
  defaultLanguage: string | undefined,
  callback: () => Promise<unknown>,
) => {
  if (initialLanguageChanged) return;
  initialLanguageChanged = true;
  changeLanguage({
    language: getUserLanguage() ?? defaultLanguage ?? FALLBACK_LANG_OPTION.value,
    shouldStore: false,
    updateLanguageCallback: callback,
  }).catch((error: unknown) => console.error("The first language switch failed", error));
};

export const setLanguageChangeRestartCallback = (callback: () => void) => {
  restartAfterTurn = callback;
};

export const initializeRTLForCurrentLanguage = () => {
  const wanted = isRTL();
  layoutDirection.force(wanted);
  // A run that its restart hasn't turned goes on as it is: another one would change nothing.
  const wasRestartedForIt = getStoredValue(EStorageKey.RESTARTED_FOR_RTL) === wanted;
  isLaidOutRTL = wasRestartedForIt ? wanted : layoutDirection.isRightToLeft();
};

export const resetLayoutOnLanguageChange = () => {
  setStoredValue(EStorageKey.RESTARTED_FOR_RTL, isRTL());
  layoutDirection.force(isRTL());
  restart();
};

/**
 * For the start, once its language is settled: until the app has stored a direction, Android begins
 * in that of the phone's own language.
 */
export const settleLayoutDirection = () => {
  initializeRTLForCurrentLanguage();
  if (isLaidOutRTL !== isRTL()) restartAfterTurn();
  else if (layoutDirection.isRightToLeft() === isRTL()) {
    removeStoredValue(EStorageKey.RESTARTED_FOR_RTL);
  }
};

import { useSyncExternalStore } from "react";

import { buildSettings } from "../../platform/buildSettings";
import type { TranslationKey } from "../../translations/keys";
import { loadTable } from "../../translations/tables";
import type { TranslationTable } from "../../translations/tables";
import { createEvent } from "../state/event";
import { ARABIC } from "./languages";

type PlaceholderOf<Text extends string> = Text extends `${string}{{${infer Name}}}${infer Rest}`
  ? Name | PlaceholderOf<Rest>
  : never;

/** `lng` names the language of this one lookup. */
type Values<Name extends string = string> = Readonly<Record<Name, string | number>> & {
  readonly lng?: string;
};

/** A key that is written out must get its placeholders' values; one that is computed may. */
type ValuesFor<Key extends string> = [Key] extends [`${string}{{${string}}}${string}`]
  ? [values: Values<PlaceholderOf<Key>>]
  : [values?: Values];

export type Translate = <Key extends TranslationKey>(key: Key, ...values: ValuesFor<Key>) => string;

const tables = new Map<string, TranslationTable>();
const languageChanged = createEvent<void>();
let currentLanguage: string | undefined;
let currentTable: TranslationTable | undefined;

const fillIn = (text: string, values: Values) =>
  text.replace(/\{\{(\w+)\}\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  );

const NUMBER = String.raw`[-+]?[$€฿]?\d+(?:[.,:/]\d+)*%?`;
const SIGNED_NUMBER_OR_RANGE = new RegExp(
  String.raw`(?<![\w.,:/+-])(?:${NUMBER} - ${NUMBER}|(?=[-+])${NUMBER})(?![\w-])`,
  "g",
);

/**
 * Among Arabic words "-12.50" would be shown as "12.50-", and "6 - 20" as "20 - 6". The two marks
 * around it, which nobody sees, keep it as it is written.
 */
const keepNumbers = (text: string) => text.replace(SIGNED_NUMBER_OR_RANGE, "\u2066$&\u2069");

/**
 * For texts that the app doesn't know beforehand, such as the back end's: translated if they are
 * one of ours, else shown as they came. Of "a::b" the second piece is shown.
 */
export const translateText = (text: string, values?: Values): string => {
  const inPieces = !values && text.includes("::");
  const language = values?.lng ?? currentLanguage ?? "";
  const found = tables.get(language)?.get(text) ?? text;
  const filled = values ? fillIn(found, values) : found;
  const shown = inPieces ? (filled.split("::")[1] ?? filled) : filled;
  return language === ARABIC ? keepNumbers(shown) : shown;
};

export const t: Translate = (key, ...[values]) => translateText(key, values);

/** Before the first switch there is no language, and every text is in English. */
export const i18n = {
  t,
  get language() {
    return currentLanguage;
  },
};

/** Without a language the text stays as it is; with any, it's translated into the current one. */
export const i18nText = (text: string, language: string | undefined, values?: Values) =>
  language ? translateText(text, values) : text;

/**
 * Fetches a language's texts. Where that fails the language shows English, and the next switch to
 * it tries again.
 */
export const prepareLanguage = async (language: string) => {
  if (tables.has(language)) return;
  try {
    tables.set(language, await loadTable(language, buildSettings.SUPPORT_EMAIL ?? ""));
  } catch (error) {
    console.warn(`The texts of ${language} could not be loaded.`, error);
  }
};

export const showLanguage = (language: string) => {
  const table = tables.get(language);
  if (language === currentLanguage && table === currentTable) return;
  currentLanguage = language;
  currentTable = table;
  view = viewOf(language);
  languageChanged.announce();
};

/** A new `t` for each language, so that what is remembered by it is made anew after a switch. */
const viewOf = (language: string | undefined) => {
  const translate: Translate = (key, ...values) => t(key, ...values);
  return { t: translate, i18n: { t: translate, language } };
};
let view = viewOf(currentLanguage);

export const useTranslation = () => useSyncExternalStore(languageChanged.subscribe, () => view);

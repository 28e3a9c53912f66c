// Read from the repository's root, as npm's scripts and Jest run.
import { existsSync, readdirSync, readFileSync } from "node:fs";

const folder = "scripts/translations";

type Texts = Record<string, string>;
type Correction = { text: string; reason: string };

/** The English texts by the part of the app that shows them, in the order of translating. */
export const keysByArea = read<Record<string, string[]>>("keys.json");

const byCodeUnits = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0);

/** In the order of all tables: by code units, never by a language's alphabet. */
export const allKeys = Object.values(keysByArea).flat().toSorted(byCodeUnits);

const corrections = read<Record<string, Record<string, Correction>>>("corrections.json");

/** Texts that were agreed on beforehand and are taken as they are. */
export const glossaryOf = (language: string) => read<Texts>(`glossary/${language}.json`);

/** The few agreed texts that name another thing where money is at stake, put right. */
export const correctionsOf = (language: string): Texts =>
  Object.fromEntries(
    Object.entries(corrections[language] ?? {}).map(([key, { text }]) => [key, text]),
  );

export const languages = readdirSync(`${folder}/glossary`).map((file) => file.slice(0, -5));

/** A language as far as it is translated, in the order of the keys. */
export function readLanguage(language: string) {
  const file = `texts/${language}.json`;
  const translated = existsSync(`${folder}/${file}`) ? read<Texts>(file) : {};
  const all = new Map(
    Object.entries({ ...translated, ...glossaryOf(language), ...correctionsOf(language) }),
  );
  const texts: Texts = {};
  const missing = new Set<string>();
  for (const key of allKeys) {
    const text = all.get(key);
    if (text === undefined) missing.add(key);
    else texts[key] = text;
    all.delete(key);
  }
  return { texts, missing, unknown: [...all.keys()] };
}

function read<Content>(file: string): Content {
  return JSON.parse(readFileSync(`${folder}/${file}`, "utf8"));
}

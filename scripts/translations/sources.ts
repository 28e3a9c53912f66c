import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";

type Texts = Record<string, string>;
type Correction = { text: string; reason: string };

const read = <Content>(file: string): Content =>
  JSON.parse(readFileSync(join(import.meta.dirname, file), "utf8"));

/** The English texts by the part of the app that shows them. */
export const keysByArea = read<Record<string, string[]>>("keys.json");

/** In the order of all tables: by code units, never by a language's alphabet. */
export const allKeys = Object.values(keysByArea).flat().toSorted(byCodeUnits);

/** Texts that were agreed on beforehand and are taken as they are. */
export const glossaryOf = (language: string) => read<Texts>(`glossary/${language}.json`);

/** The few agreed texts that name another thing where money is at stake, put right. */
export const correctionsOf = (language: string): Record<string, Correction> =>
  read<Record<string, Record<string, Correction>>>("corrections.json")[language] ?? {};

export const languages = readdirSync(join(import.meta.dirname, "glossary")).map((file) =>
  file.replace(".json", ""),
);

export const languagesWithTexts = languages.filter((language) =>
  existsSync(join(import.meta.dirname, `texts/${language}.json`)),
);

function byCodeUnits(one: string, other: string) {
  return one < other ? -1 : one > other ? 1 : 0;
}

// Read from the repository's root, as Jest runs.
import { readFileSync } from "node:fs";

type Texts = Record<string, string>;
type Correction = { text: string; reason: string };

const read = <Content>(file: string): Content =>
  JSON.parse(readFileSync(`scripts/translations/${file}`, "utf8"));

const corrections = read<Record<string, Record<string, Correction>>>("corrections.json");

/** Texts that were agreed on beforehand and are taken as they are. */
export const glossaryOf = (language: string) => read<Texts>(`glossary/${language}.json`);

/**
 * The few agreed texts that name another thing, or a thing otherwise than all others do, put right,
 * and texts that are meant to be the same as in English.
 */
export const correctionsOf = (language: string): Texts =>
  Object.fromEntries(
    Object.entries(corrections[language] ?? {}).map(([key, { text }]) => [key, text]),
  );

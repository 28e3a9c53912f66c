// Prints what only a reader can judge: different texts that read the same, and labels that may be
// too long for a phone.
//   node scripts/translations/review.ts es_ES
import { glossaryOf, readLanguage } from "./sources.ts";

const [language] = process.argv.slice(2);
if (!language) throw new Error("Which language?");

const { texts } = readLanguage(language);
const agreed = glossaryOf(language);

/** Case, marks, spaces, numbers and a plural's "s" make no other meaning. */
const meaning = (key: string) => key.toLowerCase().replaceAll(/[^a-z{}]|s\b/g, "");

console.log("The same text for:");
for (const keys of Map.groupBy(Object.keys(texts), (key) => texts[key]).values()) {
  if (new Set(keys.map(meaning)).size > 1)
    console.log(`  ${texts[keys[0] ?? ""]}: ${keys.join(" | ")}`);
}

console.log("Long for a label:");
const isWide = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Hangul}]/gu;
for (const [key, text] of Object.entries(texts)) {
  const width = text.length + (text.match(isWide)?.length ?? 0);
  const isLabel = key.length <= 20 && !key.endsWith(".") && !(key in agreed);
  if (isLabel && width > Math.max(key.length * 1.5, key.length + 6))
    console.log(`  ${key}: ${text}`);
}

// Prints what a language still lacks, in the order to translate it, to be filled in:
//   node scripts/translations/missing.ts es_ES
// With a number, one batch only: the trading road comes first.
import { keysByArea, readLanguage } from "./sources.ts";

const batches = [
  ["shared", "session", "market"],
  ["orders", "order-entry"],
  ["core", "ui"],
  ["charts", "account"],
  ["notifications", "info"],
  ["onboarding", "spare"],
];

const [language, number] = process.argv.slice(2);
if (!language) throw new Error("Which language?");

const { missing } = readLanguage(language);
for (const [index, areas] of batches.entries()) {
  if (number && index + 1 !== Number(number)) continue;
  const keys = areas.flatMap((area) => keysByArea[area] ?? []).filter((key) => missing.has(key));
  console.log(`Batch ${index + 1}: ${keys.length} missing (${areas.join(", ")})`);
  console.log(JSON.stringify(Object.fromEntries(keys.map((key) => [key, ""])), null, 1));
}

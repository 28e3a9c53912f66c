// Makes the tables that the app loads from the texts in this folder. From the repository's root:
//   node scripts/translations/build.ts
// A language gets its table once all of its texts are there.
import { execFileSync } from "node:child_process";
import { existsSync, writeFileSync } from "node:fs";
import { allKeys, languages, readLanguage } from "./sources.ts";

const written: string[] = [];

const write = (file: string, declaration: string, content: unknown, ending = "") => {
  // Editors and formatters replace a no-break space unseen, so code spells it out.
  const literal = JSON.stringify(content).replaceAll("\u00a0", "\\u00a0");
  writeFileSync(
    file,
    `// Made by scripts/translations/build.ts\n${declaration} ${literal}${ending}`,
  );
  written.push(file);
};

const tableFile = (language: string) => `src/translations/${language}.ts`;

write(tableFile("en_GB"), "export const englishTexts =", allKeys, " as const");

for (const language of languages) {
  const { texts, missing, unknown } = readLanguage(language);
  for (const key of unknown) console.error(`${language}: no such English text: ${key}`);
  if (missing.size > 0) console.log(`${language}: ${missing.size} texts are missing`);
  else write(tableFile(language), "export default", texts);
  if (unknown.length > 0 || (missing.size > 0 && existsSync(tableFile(language)))) {
    process.exitCode = 1;
  }
}

execFileSync("node_modules/.bin/oxfmt", written, { stdio: "inherit" });

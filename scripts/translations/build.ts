// Makes the tables that the app loads from the texts in this folder:
//   node scripts/translations/build.ts
// A language gets its table as soon as none of its texts is missing.
import { execFileSync } from "node:child_process";
import { existsSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { allKeys, languagesWithTexts, missingKeys, textsOf } from "./sources.ts";

const appFolder = join(import.meta.dirname, "../../src/translations");
const heading = "// Made by scripts/translations/build.ts from the texts beside it.\n";

/** Editors and formatters replace a no-break space unseen, so code holds it in writing. */
const literal = (value: unknown) => JSON.stringify(value).replaceAll("\u00a0", "\\u00a0");

const written: string[] = [];
const write = (language: string, code: string) => {
  const file = join(appFolder, `${language}.ts`);
  writeFileSync(file, heading + code);
  written.push(file);
};

write("en_GB", `export const englishTexts = ${literal(allKeys)} as const;\n`);

for (const language of languagesWithTexts) {
  const missing = missingKeys(language);
  if (missing.length === 0) {
    write(language, `export default ${literal(textsOf(language))};\n`);
    continue;
  }
  console.log(`${language}: ${missing.length} texts are missing`);
  if (existsSync(join(appFolder, `${language}.ts`))) process.exitCode = 1;
}

execFileSync("oxfmt", written, { stdio: "inherit" });

import { globSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import subsetFont from "subset-font";

/**
 * Makes the icon fonts that browsers load: of each kit's thousands of icons only those that the code
 * names, a fiftieth of the size. To be run when the browser's type check doesn't know an icon's name.
 */
const families = ["Ionicons", "Feather", "MaterialIcons", "AntDesign", "FontAwesome"];

const root = fileURLToPath(new URL("..", import.meta.url));
const kit = `${root}node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons/`;
const made = `${root}src/platform/iconFonts/browser/`;

/** Every text in the code: names of icons also stand in tables and conditions. */
const texts = new Set(
  globSync("src/**/*.{ts,tsx}", { cwd: root, exclude: ["src/translations/**"] }).flatMap((file) =>
    Array.from(readFileSync(root + file, "utf8").matchAll(/"([\w-]+)"/g), ([, text]) => text),
  ),
);

mkdirSync(made, { recursive: true });
for (const family of families) {
  const all: Record<string, number> = JSON.parse(
    readFileSync(`${kit}glyphmaps/${family}.json`, "utf8"),
  );
  const used = Object.entries(all)
    .filter(([name]) => texts.has(name))
    .sort(([one], [other]) => (one < other ? -1 : 1));
  const font = await subsetFont(
    readFileSync(`${kit}Fonts/${family}.ttf`),
    String.fromCodePoint(...used.map(([, code]) => code)),
    { noHinting: true, noLayoutClosure: true },
  );
  writeFileSync(`${made}${family}.ttf`, font);
  writeFileSync(`${made}${family}.json`, `${JSON.stringify(Object.fromEntries(used), null, 2)}\n`);
  console.log(`${family}: ${used.length} icons, ${font.length} bytes`);
}

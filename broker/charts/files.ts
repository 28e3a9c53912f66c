import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { stripTypeScriptTypes } from "node:module";
import { posix } from "node:path";

/* What the chart pages are made of. Paths are from the repository's root, where every command starts. */

const LIBRARY = "node_modules/klinecharts/dist/umd/klinecharts.min.js";
const STYLES = "broker/charts/page/page.css";
const IMPORT = /^import [^;"]*"(\.[^"]+)";/gm;

export interface PageFiles {
  /** The tags that load them. */
  head: string;
  /** By their addresses, which change with their contents. */
  contents: ReadonlyMap<string, string>;
}

const read = (path: string) => readFileSync(path, "utf8");

/** The module and all that it imports, as JavaScript. */
function modulesOf(path: string, found = new Map<string, string>()) {
  if (found.has(path)) return found;
  const code = stripTypeScriptTypes(read(path));
  found.set(path, code);
  for (const [, imported = ""] of code.matchAll(IMPORT)) {
    modulesOf(posix.join(path, "..", imported), found);
  }
  return found;
}

/** The modules keep their places in the repository, so that their imports hold. */
export function readPageFiles(name: string): PageFiles {
  const entry = `broker/charts/page/${name}.ts`;
  const modules = modulesOf(entry);
  const files = [["page.css", read(STYLES)], ["library.js", read(LIBRARY)], ...modules] as const;
  const folder = `/chart/${createHash("sha256").update(files.join()).digest("hex").slice(0, 16)}`;
  const tags = [
    `<link rel="stylesheet" href="${folder}/page.css">`,
    `<script defer src="${folder}/library.js"></script>`,
    // Asked for side by side: else each level of imports would cost a round trip.
    ...Array.from(modules.keys(), (path) => `<link rel="modulepreload" href="${folder}/${path}">`),
    `<script type="module" src="${folder}/${entry}"></script>`,
  ];
  return {
    head: tags.join("\n"),
    contents: new Map(files.map(([path, content]) => [`${folder}/${path}`, content])),
  };
}

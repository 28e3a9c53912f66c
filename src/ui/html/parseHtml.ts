import { decodeEntities } from "./entities";

export interface HtmlElement {
  readonly tag: string;
  readonly attributes: Readonly<Record<string, string>>;
  readonly children: HtmlNode[];
}

export type HtmlNode = HtmlElement | string;

/** A comment, a declaration, or a tag with its attributes, in which ">" may stand in quotes. */
const MARKUP =
  /<!--[\s\S]*?(?:-->|$)|<[!?][^>]*>|<(\/?)([a-z][\w-]*)((?:"[^"]*"|'[^']*'|[^'"<>])*)>/gi;
const ATTRIBUTE = /([^\s"'=<>/]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/g;

/** Their content isn't text for readers. */
const SILENT = /<(script|style|title|template|noscript|iframe|svg)\b[\s\S]*?(?:<\/\1\s*>|$)/gi;
const EMPTY = new Set(["br", "hr", "img", "input", "link", "meta", "wbr"]);
const BLOCKS = new Set(
  "address article aside blockquote body center dd div dl dt figcaption figure footer h1 h2 h3 h4 h5 h6 header hr html li main nav ol p pre section table tbody td tfoot th thead tr ul".split(
    " ",
  ),
);
/** An element of these kinds ends an open one of the same kind: writers leave out the closing tag. */
const ENDED_BY_NEXT = new Set(["p", "li", "dt", "dd", "tr", "td", "th"]);

export const isBlock = ({ tag }: HtmlElement) => BLOCKS.has(tag);

/** Forgiving as browsers are: what isn't closed ends with what it stands in. */
export function parseHtml(source: string): HtmlNode[] {
  const html = source.replace(SILENT, "");
  const root: HtmlElement = { tag: "", attributes: {}, children: [] };
  const open = [root];
  const last = () => open[open.length - 1] ?? root;
  const addText = (text: string) => {
    if (text !== "") last().children.push(decodeEntities(text));
  };
  const close = (tag: string) => {
    const index = open.findLastIndex((element) => element.tag === tag);
    if (index > 0) open.length = index;
  };

  let read = 0;
  for (const match of html.matchAll(MARKUP)) {
    addText(html.slice(read, match.index));
    read = match.index + match[0].length;
    const [, slash, name, attributes = ""] = match;
    if (!name) continue;

    const tag = name.toLowerCase();
    if (slash) {
      close(tag);
      continue;
    }
    if (last().tag === "p" && BLOCKS.has(tag)) close("p");
    if (last().tag === tag && ENDED_BY_NEXT.has(tag)) close(tag);
    const element: HtmlElement = { tag, attributes: readAttributes(attributes), children: [] };
    last().children.push(element);
    if (!EMPTY.has(tag)) open.push(element);
  }
  addText(html.slice(read));
  return root.children;
}

function readAttributes(text: string): Record<string, string> {
  const entries = Array.from(text.matchAll(ATTRIBUTE), ([, name = "", double, single, bare]) => [
    name.toLowerCase(),
    decodeEntities(double ?? single ?? bare ?? ""),
  ]);
  return Object.fromEntries(entries);
}

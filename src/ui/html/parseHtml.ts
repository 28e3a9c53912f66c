import { Parser } from "htmlparser2";

export interface HtmlElement {
  readonly tag: string;
  readonly attributes: Readonly<Record<string, string>>;
  readonly children: HtmlNode[];
}

export type HtmlNode = HtmlElement | string;

/** Their content isn't text for readers. */
const SILENT = new Set(["script", "style", "title", "template", "noscript", "iframe", "svg"]);
const BLOCKS = new Set(
  "address article aside blockquote body center dd div dl dt figcaption figure footer h1 h2 h3 h4 h5 h6 header hr html li main nav ol p pre section table tbody td tfoot th thead tr ul".split(
    " ",
  ),
);

/** Like a block, one of these inside a drawing means that nobody has closed the drawing. */
const NEVER_DRAWN = new Set(["b", "br", "em", "i", "img", "span", "strong", "u"]);

export const isBlock = ({ tag }: HtmlElement) => BLOCKS.has(tag);

/** Whoever reads the tree calls itself for each level. What lies deeper is shown without its markup. */
const MAX_DEPTH = 60;

/** Where among the open elements one stands that a new one ends, though the parser leaves it open. */
function endedBy(element: HtmlElement, open: readonly HtmlElement[]) {
  const innermost = (...tags: string[]) => open.findLastIndex(({ tag }) => tags.includes(tag));
  if (isBlock(element) || NEVER_DRAWN.has(element.tag)) {
    const markup = innermost("foreignObject", "desc");
    const drawing = open.findIndex(({ tag }, depth) => tag === "svg" && depth > markup);
    if (drawing >= 0) return drawing;
  }
  if (element.tag !== "li") return undefined;
  const item = innermost("li");
  return item > innermost("ul", "ol", "table", ...SILENT) ? item : undefined;
}

/** Forgiving as browsers are: what isn't closed ends with what it stands in. */
export function parseHtml(html: string): HtmlNode[] {
  const root: HtmlElement = { tag: "", attributes: {}, children: [] };
  const open: HtmlElement[] = [];
  /** The parser closes each of them in turn, also those that we have ended or never opened. */
  const unclosed: HtmlElement[] = [];
  const siblings = () => (open.at(-1) ?? root).children;

  new Parser(
    {
      onopentag(tag, attributes) {
        const element = { tag, attributes, children: [] };
        open.length = endedBy(element, open) ?? open.length;
        if (!SILENT.has(tag)) siblings().push(element);
        // What is silent stays so at any depth, and one more level is enough for that.
        if (open.length < MAX_DEPTH + (SILENT.has(tag) ? 1 : 0)) open.push(element);
        unclosed.push(element);
      },
      // The parser reports a text in pieces, cut at each entity: one link would become several.
      ontext(text) {
        const nodes = siblings();
        const last = nodes.at(-1);
        if (typeof last === "string") nodes[nodes.length - 1] = last + text;
        else nodes.push(text);
      },
      onclosetag() {
        if (unclosed.pop() === open.at(-1)) open.pop();
      },
    },
    { recognizeSelfClosing: true },
  ).end(html);
  return root.children;
}

import { extname, resolve } from "node:path";
import type { FastifyInstance } from "fastify";
import { notFound } from "../refusal.ts";
import type { World } from "../world.ts";
import { fileIn } from "./files.ts";
import { PAGE_LANGUAGES, PAGES } from "./texts.ts";

/** Every command starts in the repository's root. */
const STATIC = resolve("broker/static");
const POLICY = "default-src 'none'; style-src 'unsafe-inline'; img-src 'self'";

const STYLE = `body{font:16px/1.6 system-ui,sans-serif;margin:0 auto;max-width:38em;padding:2em 1.25em;color:#1d2939;background:#fff}
h1{font-size:1.5em;line-height:1.25}footer{margin-top:3em;color:#667085;font-size:.85em}
@media(prefers-color-scheme:dark){body{color:#e4e7ec;background:#101418}footer{color:#98a2b3}}`;

const ENTITIES: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
export const escapeHtml = (text: string) =>
  text.replace(/[&<>"]/g, (sign) => ENTITIES[sign] ?? sign);

function pageText(name: string, query: URLSearchParams, company: string): string | undefined {
  const page = Object.hasOwn(PAGES, name) ? PAGES[name] : undefined;
  if (!page) return undefined;
  const asked = query.get("lang") ?? "";
  const language = Object.hasOwn(PAGE_LANGUAGES, asked) ? asked : "en";
  const sentences = [...page.sentences];
  if (name === "source") {
    sentences.unshift(
      `Country: ${query.get("country") ?? "none"}. Event: ${query.get("row") ?? "none"}.`,
    );
  }
  return `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(page.heading)}</title><style>${STYLE}</style>
<h1>${escapeHtml(page.heading)}</h1>
${sentences.map((sentence) => `<p>${escapeHtml(sentence)}</p>`).join("\n")}
<footer>${escapeHtml(company)} · ${PAGE_LANGUAGES[language]}</footer></html>`;
}

/** The broker's own pages, files, and the built web app for every path that no area names. */
export function servePages(app: FastifyInstance, world: World, webRoot: string): void {
  app.get("/pages/:name", async (request, reply) => {
    const { pathname, searchParams } = new URL(request.url, "http://localhost");
    const name = pathname.slice("/pages/".length);
    const text = pageText(name, searchParams, world.company.name ?? "");
    if (text === undefined) throw notFound();
    return reply
      .header("content-security-policy", POLICY)
      .type("text/html; charset=utf-8")
      .send(text);
  });

  app.get("/static/*", async (request, reply) => {
    const [path = ""] = request.url.slice("/static/".length).split("?", 1);
    const file = await fileIn(STATIC, path);
    if (!file) throw notFound();
    return reply.header("cache-control", "max-age=3600").type(file.type).send(file.content);
  });

  app.setNotFoundHandler(async (request, reply) => {
    const [path = "/"] = request.url.split("?", 1);
    const isPage = extname(path) === "";
    if (request.method !== "GET" || /^\/(api|control|push|pages|static)(\/|$)/.test(path)) {
      throw notFound();
    }
    const file = await fileIn(webRoot, isPage ? "index.html" : path);
    if (!file) throw notFound();
    return reply.header("cache-control", "no-cache").type(file.type).send(file.content);
  });
}

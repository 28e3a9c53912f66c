import { readFile } from "node:fs/promises";
import { stripTypeScriptTypes } from "node:module";
import type { FastifyInstance, FastifyReply } from "fastify";
import { languageOf } from "../company/languages.ts";
import { notFound } from "../refusal.ts";
import { sendStatistics } from "../statistics/index.ts";

const POLICY =
  "default-src 'none'; script-src 'self'; style-src 'self' 'unsafe-inline'; img-src 'self' data:; " +
  "connect-src 'self'; frame-ancestors 'self' http://localhost:* http://127.0.0.1:*";

/** Paths from the repository's root, where every command starts. */
const LIBRARY = "node_modules/klinecharts/dist/umd/klinecharts.min.js";
const PAGE = "broker/charts/page";
/** The pages' modules are served as they lie in the repository, so that their imports hold. */
const MODULE = /^(broker\/charts\/page|src\/model)\/\w+\.ts$/;

const send = (reply: FastifyReply, type: string, content: string) =>
  reply
    .header("content-security-policy", POLICY)
    .header("cache-control", "no-store")
    .header("x-content-type-options", "nosniff")
    .type(`${type}; charset=utf-8`)
    .send(content);

const read = (path: string) =>
  readFile(path, "utf8").catch(() => {
    throw notFound();
  });

/** The price chart's two pages. With `control` they tell tests what they draw. */
export function serveCharts(app: FastifyInstance, control: boolean): void {
  const sendPage = (reply: FastifyReply, entry: string) => {
    const language = languageOf(reply.request.headers.cookie) ?? "en_GB";
    const page = `<!doctype html>
<html lang="${language.replace("_", "-")}"${control ? " data-control" : ""}><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1">
<title>Chart</title><link rel="stylesheet" href="/chart/page.css">
<script defer src="/chart/library.js"></script>
<script type="module" src="/chart/${PAGE}/${entry}.ts"></script>
<body></body></html>`;
    return send(reply, "text/html", page);
  };

  app.get("/chart", async (request, reply) => {
    const { searchParams } = new URL(request.url, "http://localhost");
    if (searchParams.has("type")) return sendStatistics(searchParams, reply);
    return sendPage(reply, "ownPage");
  });
  app.get("/tv", async (_request, reply) => sendPage(reply, "tvPage"));

  app.get("/chart/page.css", async (_request, reply) =>
    send(reply, "text/css", await read(`${PAGE}/page.css`)),
  );
  app.get("/chart/library.js", async (_request, reply) =>
    send(reply, "text/javascript", await read(LIBRARY)),
  );
  app.get("/chart/*", async (request, reply) => {
    const path = request.url.slice("/chart/".length);
    if (!MODULE.test(path)) throw notFound();
    return send(reply, "text/javascript", stripTypeScriptTypes(await read(path)));
  });
}

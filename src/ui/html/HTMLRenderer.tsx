import { onDemand } from "../loading/onDemand";

/** Texts of news and events, which come as HTML from outside. The parser loads with the first one. */
export const HTMLRenderer = onDemand(async () => (await import("./HtmlContent")).HtmlContent);

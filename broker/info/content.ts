import { z } from "zod";

import { badRequest } from "../refusal.ts";
import type { OpenRequest, Route } from "../routes.ts";

/** What `/control/content` does for each of its kinds. */
export type ContentKinds = Readonly<Record<string, (request: OpenRequest) => void>>;

/** One of the things that the broker publishes. */
export interface Publication {
  routes: Route[];
  content: ContentKinds;
}

/** Unchecked, so that a test can serve what no broker should. */
export const listIn = <Entry>({ body }: OpenRequest) =>
  body(z.object({ list: z.array(z.custom<Entry>()) })).list;

export function contentControl(kinds: ContentKinds): Route {
  return {
    method: "POST",
    path: "/control/content",
    access: "open",
    answer(request) {
      const { kind } = request.body(z.object({ kind: z.string() }));
      if (!Object.hasOwn(kinds, kind)) throw badRequest("kind is not valid");
      kinds[kind]?.(request);
    },
  };
}

/** Where a text, or an attribute in a text, begins with the path of one of the broker's own files. */
const OWN_PATH = /"(?=\/(pages|static)\/)/g;

/** A copy whose addresses lead to the broker as the caller has reached it. */
export const withOrigin = (content: unknown, origin: string): unknown =>
  JSON.parse(JSON.stringify(content).replace(OWN_PATH, `"${origin}`));

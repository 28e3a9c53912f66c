import { z } from "zod";
import type { Clock } from "../clock.ts";
import type { Route } from "../routes.ts";

interface Entry {
  time: number;
  account: number | null;
  method: string;
  path: string;
  query: string;
  body: unknown;
}

const MOST_KEPT = 10_000;

/** What clients have sent, for tests: one tap must be one line. */
export class RequestLog {
  private readonly clock: Clock;
  private readonly entries: Entry[] = [];

  constructor(clock: Clock) {
    this.clock = clock;
  }

  add(account: number | null, method: string, url: string, body: unknown): void {
    const [path = url, query = ""] = url.split("?", 2);
    if (!path.startsWith("/api/") || path.startsWith("/api/auth/")) return;
    this.entries.push({ time: this.clock.now(), account, method, path, query, body: spare(body) });
    if (this.entries.length > MOST_KEPT) this.entries.shift();
  }

  routes(): Route[] {
    return [
      {
        method: "GET",
        path: "/control/requests",
        access: "open",
        answer: ({ query }) => {
          const { path } = query(z.object({ path: z.string().default("/") }));
          return this.entries.filter((entry) => entry.path.startsWith(path));
        },
      },
    ];
  }
}

/** Linking sends an account's password, which belongs in no log. */
function spare(body: unknown): unknown {
  if (Buffer.isBuffer(body)) return undefined;
  if (typeof body !== "object" || body === null || !("password" in body)) return body;
  return { ...body, password: undefined };
}

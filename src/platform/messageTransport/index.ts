import type { OpenMessageTransport } from "./types";

export type * from "./types";

/** A browser fetches the kit when it's first needed: the login screen doesn't wait for it. */
export async function loadMessageTransport(): Promise<OpenMessageTransport> {
  return (await import("./sockJS")).openSockJS;
}

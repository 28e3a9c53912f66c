import type { FastifyInstance } from "fastify";
import { Server } from "node:http";
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import sockjs from "sockjs";

import type { StompServer } from "./stomp.ts";

/**
 * Milliseconds for which a client that polls may be away between two requests. All are on this
 * machine, and the process can't end before that time is over.
 */
const LONGEST_ABSENCE = 1000;

const PATH = /^\/websocket([/?]|$)/;

/** SockJS with all its transports, on the same address as everything else. */
export class Sockets {
  /** By control: false refuses new connections. */
  accepting = true;
  private readonly stomp: StompServer;
  /** Never listens: it only hands SockJS the requests that are its own. */
  private readonly door = new Server();
  /** With the event that each came by last: a web socket's is "upgrade". */
  private readonly streams = new Map<Duplex, string>();

  constructor(stomp: StompServer) {
    this.stomp = stomp;
    const server = sockjs.createServer({
      prefix: "/websocket",
      log: () => {},
      disconnect_delay: LONGEST_ABSENCE,
    });
    server.on("connection", (connection) => {
      if (connection) stomp.accept(connection);
    });
    server.installHandlers(this.door);
  }

  serve(app: FastifyInstance): void {
    // Before the body is read: SockJS reads it itself.
    app.addHook("onRequest", async (request, reply) => {
      if (!PATH.test(request.url)) return;
      reply.hijack();
      this.pass("request", request.raw, request.raw.socket, reply.raw);
    });
    app.server.on("upgrade", (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      socket.on("error", () => socket.destroy());
      if (PATH.test(request.url ?? "")) this.pass("upgrade", request, socket, socket, head);
      else socket.destroy();
    });
  }

  set heartBeats(areSent: boolean) {
    this.stomp.heartBeats = areSent;
  }

  /** How many clients have presented a good token. */
  get connected(): number {
    return this.stomp.connected;
  }

  /** With a close frame. */
  close(): void {
    this.stomp.closeAll();
  }

  /** As a lost network does it. */
  cut(): void {
    for (const stream of this.streams.keys()) stream.destroy();
  }

  /** As a lost network does it that tells nobody: web sockets stay open, and nothing more gets through. */
  silence(): void {
    for (const [stream, event] of this.streams) if (event === "upgrade") stream.cork();
  }

  private pass(event: string, request: IncomingMessage, stream: Duplex, ...rest: unknown[]): void {
    if (!this.accepting) {
      stream.destroy();
      return;
    }
    // One connection may bring many requests.
    if (!this.streams.has(stream)) stream.once("close", () => this.streams.delete(stream));
    this.streams.set(stream, event);
    try {
      this.door.emit(event, request, ...rest);
    } catch {
      stream.destroy(); // not an address that SockJS can read
    }
  }
}

import { Client } from "@stomp/stompjs";

import { configService } from "../core/api/domains";
import { EStorageKey, getStoredValue, getToken } from "../core/storage";
import { loadMessageTransport } from "../platform/messageTransport";
import { connectionLost, connectionOpened } from "./events";
import { createTopics } from "./topics";

/** Milliseconds */
const RECONNECT_DELAY = 5000;
const HEART_BEAT = 4000;
const ATTEMPT_LIMIT = 10_000;
/** How long `connect` waits, the attempts that fail included. */
const CONNECT_LIMIT = 15_000;
/** On a dead network nobody answers a goodbye. */
const GOODBYE_LIMIT = 2000;

/** The app's one connection to the broker: prices, bars, and what happens to account and user. */
class WebSocketService {
  private readonly client: Client;
  private readonly socketTopics;
  /** The token that the connection was opened with: the account that the broker sends for. */
  private presentedToken = "";
  private previouslyConnected = false;
  /** The account that it was open for last, until the user is gone. */
  private lastAccount?: string;
  private waiting: ((isOpen: boolean) => void)[] = [];
  private closing = Promise.resolve();

  constructor() {
    this.client = new Client({
      reconnectDelay: RECONNECT_DELAY,
      heartbeatIncoming: HEART_BEAT,
      heartbeatOutgoing: HEART_BEAT,
      connectionTimeout: ATTEMPT_LIMIT,
      // At every attempt: a reconnect may come after the token or the domain has changed.
      beforeConnect: async (client) => {
        const open = await loadMessageTransport();
        client.webSocketFactory = () => open(`${configService.getCurrentApiDomain()}/websocket`);
        this.presentedToken = getToken();
        client.connectHeaders = { token: this.presentedToken };
      },
      onConnect: () => this.opened(),
      onWebSocketClose: () => this.lost(),
      onStompError: ({ headers }) => console.warn("The live connection:", headers["message"]),
    });
    this.socketTopics = createTopics(this.client);
  }

  topics() {
    return this.socketTopics;
  }

  isOpen() {
    return this.client.connected;
  }

  /**
   * Ends when the connection is open: false if that took too long, or if it was closed again before.
   * One that is merely lost for the moment counts as open, one of another token doesn't.
   */
  async connect(): Promise<boolean> {
    if (this.client.active && this.presentedToken !== getToken()) void this.disconnect();
    if (this.client.active && this.previouslyConnected) {
      for (const topic of Object.values(this.socketTopics)) topic.reconnect();
      return true;
    }
    return new Promise((resolve) => {
      const limit = setTimeout(() => void this.disconnect(), CONNECT_LIMIT);
      const tell = (isOpen: boolean) => {
        clearTimeout(limit);
        resolve(isOpen);
      };
      this.waiting.push(tell);
      void this.closing.then(() => {
        if (!this.waiting.includes(tell)) return;
        this.presentedToken = getToken();
        this.client.activate();
      });
    });
  }

  /** Ends when the connection is closed, after two seconds at the latest. */
  disconnect(): Promise<void> {
    this.previouslyConnected = false;
    this.tellWaiting(false);
    this.closing = this.close();
    return this.closing;
  }

  private async close() {
    const closed = this.client.deactivate();
    const limit = setTimeout(() => void this.client.deactivate({ force: true }), GOODBYE_LIMIT);
    await closed;
    clearTimeout(limit);
  }

  /** The user is gone, and so is everyone who listened. */
  clearSubscriptions() {
    this.lastAccount = undefined;
    for (const topic of Object.values(this.socketTopics)) topic.clearSubscriptions();
  }

  private opened() {
    const account = getStoredValue(EStorageKey.TRADE_SUBSCRIPTION);
    // A switch of account closes it. If that fails, the old account has been without it meanwhile.
    const isSameAccount = account !== undefined && account === this.lastAccount;
    const isReconnect = this.previouslyConnected || isSameAccount;
    this.previouslyConnected = true;
    this.lastAccount = account;
    for (const topic of Object.values(this.socketTopics)) {
      topic.connectionLost();
      topic.reconnect();
    }
    this.tellWaiting(true);
    connectionOpened.announce({ isReconnect });
  }

  private lost() {
    for (const topic of Object.values(this.socketTopics)) topic.connectionLost();
    connectionLost.announce();
  }

  private tellWaiting(isOpen: boolean) {
    const { waiting } = this;
    this.waiting = [];
    for (const tell of waiting) tell(isOpen);
  }
}

export const socketService = new WebSocketService();

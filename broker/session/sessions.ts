import { randomBytes } from "node:crypto";

import type { ELoginSource } from "../../src/model/session.ts";
import type { Clock } from "../clock.ts";

export type LoginConfig =
  | "COMPANY"
  | "METATRADER4_LIVE"
  | "METATRADER4_DEMO"
  | "METATRADER5_LIVE"
  | "METATRADER5_DEMO";

export interface Session {
  /** In no log. */
  token: string;
  userId: number;
  /** The one trading account that the token works on. */
  account: number | null;
  /** The account that signed in; null for a company login. A switch doesn't change it. */
  loginAccount: number | null;
  loginConfig: LoginConfig;
  /** Signed in with the investor password: orders are refused. */
  readOnly: boolean;
  loginSource: ELoginSource;
  deviceId: string;
  ipAddress: string;
  browserType?: string;
  /** Unique among all sessions: it names the session in the device list. */
  loginTime: number;
  /** Last request or heart-beat. */
  lastActivity: number;
}

export type NewSession = Omit<Session, "token" | "loginTime" | "lastActivity">;

const LONGEST_SILENCE = 12 * 3_600_000;

const newToken = () => randomBytes(32).toString("hex");

/** Who is signed in. Tokens come and go; a session stays one through all switches of account. */
export class Sessions {
  private readonly clock: Clock;
  private readonly byToken = new Map<string, Session>();
  /** By control: some gateways move a session to another account without a new token. */
  nextSwitchKeepsToken = false;
  private readonly openListeners: ((session: Session) => void)[] = [];
  private readonly endListeners: ((token: string) => void)[] = [];

  constructor(clock: Clock) {
    this.clock = clock;
  }

  open(session: NewSession): Session {
    const now = this.clock.now();
    const taken = new Set(this.all().map((other) => other.loginTime));
    let loginTime = now;
    while (taken.has(loginTime)) loginTime++;
    const opened = { ...session, token: newToken(), loginTime, lastActivity: now };
    this.byToken.set(opened.token, opened);
    this.watch(opened);
    for (const listener of this.openListeners) listener(opened);
    return opened;
  }

  /** Sessions of devices elsewhere, whose tokens nobody holds; they don't run out. */
  seed(session: Omit<Session, "token">): void {
    const token = newToken();
    this.byToken.set(token, { ...session, token });
  }

  all(): Session[] {
    return [...this.byToken.values()];
  }

  find(token: string | undefined): Session | undefined {
    return token === undefined ? undefined : this.byToken.get(token);
  }

  touch(session: Session): void {
    session.lastActivity = this.clock.now();
  }

  /** The session goes on with this account; the old token is refused from now on. */
  moveTo(session: Session, account: number): string | undefined {
    const old = session.token;
    session.account = account;
    if (this.nextSwitchKeepsToken) {
      this.nextSwitchKeepsToken = false;
      return undefined;
    }
    session.token = newToken();
    this.byToken.delete(old);
    this.byToken.set(session.token, session);
    this.announceEnd(old);
    return session.token;
  }

  end(session: Session): void {
    if (this.byToken.delete(session.token)) this.announceEnd(session.token);
  }

  endAll(which: (session: Session) => boolean): number {
    const ending = this.all().filter(which);
    for (const session of ending) this.end(session);
    return ending.length;
  }

  /** Told of each sign-in. */
  onOpen(listener: (session: Session) => void): void {
    this.openListeners.push(listener);
  }

  /** Told of each token that works no longer, also when its session goes on with another. */
  onEnd(listener: (token: string) => void): void {
    this.endListeners.push(listener);
  }

  private watch(session: Session): void {
    this.clock.at(session.lastActivity + LONGEST_SILENCE, () => {
      if (this.find(session.token) !== session) return;
      if (this.clock.now() >= session.lastActivity + LONGEST_SILENCE) this.end(session);
      else this.watch(session);
    });
  }

  private announceEnd(token: string): void {
    for (const listener of this.endListeners) listener(token);
  }
}

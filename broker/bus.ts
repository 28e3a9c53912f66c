import { AsyncLocalStorage } from "node:async_hooks";

/** Who delivers the messages: the STOMP server. */
export interface Deliverer {
  hasListener(path: string): boolean;
  deliver(path: string, text: string): void;
}

interface Message {
  path: string;
  text: string;
}

interface Outbox {
  open: boolean;
  held: Message[];
}

interface Held<T> {
  outcome: PromiseSettledResult<T>;
  release: () => void;
}

/** Topic messages. What a request causes goes out after its reply. */
export class Bus {
  private readonly current = new AsyncLocalStorage<Outbox>();
  private readonly open = new Set<Outbox>();
  private deliverer: Deliverer | undefined;

  connect(deliverer: Deliverer): void {
    this.deliverer = deliverer;
  }

  /** Whether it's worth making a message at all. */
  hasListener(path: string): boolean {
    return this.deliverer?.hasListener(path) ?? false;
  }

  /** `path` is that of the topic, without "/topic/": `symbol/standard/EURUSD`. */
  publish(path: string, M: string, D: object): void {
    if (!this.hasListener(path)) return;
    const text = JSON.stringify({ M, D });
    const outbox = this.current.getStore();
    // Behind what waits for the same topic already, or a newer figure would come before an older.
    const waiting = outbox?.open ? outbox : this.outboxWith(path);
    if (waiting) waiting.held.push({ path, text });
    else this.deliverer?.deliver(path, text);
  }

  /** Runs a request's work. Its messages wait until `release` is called. */
  async hold<T>(work: () => T | Promise<T>): Promise<Held<T>> {
    const outbox: Outbox = { open: true, held: [] };
    this.open.add(outbox);
    const [outcome] = await Promise.allSettled([this.current.run(outbox, async () => work())]);
    const release = () => {
      outbox.open = false;
      this.open.delete(outbox);
      for (const { path, text } of outbox.held.splice(0)) this.deliverer?.deliver(path, text);
    };
    return { outcome, release };
  }

  private outboxWith(path: string): Outbox | undefined {
    for (const outbox of this.open) {
      if (outbox.held.some((message) => message.path === path)) return outbox;
    }
    return undefined;
  }
}

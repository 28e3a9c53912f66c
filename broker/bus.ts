import { AsyncLocalStorage } from "node:async_hooks";

/** Who delivers the messages: the STOMP server. */
export interface Deliverer {
  hasListener(path: string): boolean;
  deliver(path: string, text: string): void;
}

interface Outbox {
  open: boolean;
  messages: (() => void)[];
}

/** Topic messages. What a request causes goes out after its reply. */
export class Bus {
  private readonly outboxes = new AsyncLocalStorage<Outbox>();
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
    const outbox = this.outboxes.getStore();
    if (!outbox?.open && !this.hasListener(path)) return;
    const text = JSON.stringify({ M, D });
    const send = () => this.deliverer?.deliver(path, text);
    if (outbox?.open) outbox.messages.push(send);
    else send();
  }

  /** Runs a request's work. Its messages wait until the returned `release` is called. */
  async hold<T>(
    work: () => T | Promise<T>,
  ): Promise<{ outcome: PromiseSettledResult<T>; release: () => void }> {
    const outbox: Outbox = { open: true, messages: [] };
    const [outcome] = await Promise.allSettled([this.outboxes.run(outbox, async () => work())]);
    const release = () => {
      outbox.open = false;
      for (const send of outbox.messages.splice(0)) send();
    };
    return { outcome, release };
  }
}

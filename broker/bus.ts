import { AsyncLocalStorage } from "node:async_hooks";

/** Who delivers the messages: the STOMP server. */
export interface Deliverer {
  hasListener(path: string): boolean;
  deliver(path: string, text: string): void;
}

interface Message {
  /** In the order in which they were published. */
  number: number;
  path: string;
  text: string;
}

interface Held<T> {
  outcome: PromiseSettledResult<T>;
  release: () => void;
}

/** Topic messages. What a request causes goes out after its reply. */
export class Bus {
  private readonly current = new AsyncLocalStorage<Message[]>();
  /** What requests have caused whose replies aren't out yet. */
  private readonly waiting = new Set<Message[]>();
  private number = 0;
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
    const message = { number: this.number++, path, text: JSON.stringify({ M, D }) };
    const own = this.current.getStore();
    if (own && this.waiting.has(own)) own.push(message);
    else this.send(message);
  }

  /** Runs a request's work. Its messages wait until `release` is called. */
  async hold<T>(work: () => T | Promise<T>): Promise<Held<T>> {
    const own: Message[] = [];
    this.waiting.add(own);
    const [outcome] = await Promise.allSettled([this.current.run(own, async () => work())]);
    const release = () => {
      this.waiting.delete(own);
      for (const message of own.sort((one, other) => one.number - other.number)) this.send(message);
    };
    return { outcome, release };
  }

  /** Behind what waits for the same topic, or a client would end up with the older of two balances. */
  private send(message: Message): void {
    const isBefore = ({ path, number }: Message) =>
      path === message.path && number < message.number;
    for (const messages of this.waiting) {
      if (!messages.some(isBefore)) continue;
      messages.push(message);
      return;
    }
    this.deliverer?.deliver(message.path, message.text);
  }
}

import { startBroker } from "./server.ts";
import type { Broker, BrokerOptions } from "./server.ts";

export interface TestBroker extends Broker {
  /** Calls `/control/<name>` and returns its result. */
  control(name: string, body: object): Promise<unknown>;
}

export type TestBrokerOptions = Omit<BrokerOptions, "port" | "control">;

/** A broker for one test file: on a free port, with control, alone in its world. */
export async function startTestBroker(options: TestBrokerOptions = {}): Promise<TestBroker> {
  const broker = await startBroker({ ...options, port: 0, control: true });
  return {
    ...broker,
    async control(name, body) {
      const reply = await fetch(`${broker.url}/control/${name}`, {
        method: "POST",
        headers: { "content-type": "application/json" },
        body: JSON.stringify(body),
      });
      const { code, message, result } = await reply.json();
      if (code !== "200") throw new Error(`/control/${name}: ${message}`);
      return result;
    },
  };
}

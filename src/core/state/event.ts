export interface AppEvent<Value = void> {
  /** Returns the function that ends the subscription. */
  subscribe(listener: (value: Value) => void): () => void;
  announce(value: Value): void;
}

/**
 * How a lower layer tells those above that something happened. Listeners are called at once, in the
 * order in which they came; one that throws doesn't keep the news from the others.
 */
export function createEvent<Value = void>(): AppEvent<Value> {
  const listeners = new Set<(value: Value) => void>();
  return {
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    announce(value) {
      for (const listener of Array.from(listeners)) {
        try {
          listener(value);
        } catch (error) {
          console.error("A listener failed", error);
        }
      }
    },
  };
}

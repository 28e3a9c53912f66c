/**
 * Reports stand in the middle of trades. One that fails must not make an accepted order look
 * refused, so nothing that an operation throws or rejects with reaches its caller. The console
 * names the operation, never what was reported.
 */
export const guarded = <Tracker extends object>(name: string, tracker: Tracker): Tracker =>
  new Proxy(tracker, {
    get(target, key) {
      const operation: unknown = Reflect.get(target, key);
      if (typeof operation !== "function") return operation;

      const fail = () => console.error(`Analytics: ${name}.${String(key)} failed`);
      return (...values: unknown[]) => {
        try {
          const result: unknown = Reflect.apply(operation, target, values);
          if (result instanceof Promise) result.catch(fail);
        } catch {
          fail();
        }
      };
    },
  });

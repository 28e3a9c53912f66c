import { LatestOnly } from "./latest";

test("the answer to an older search never replaces the newer one's", async () => {
  const latest = new LatestOnly();
  const held = Promise.withResolvers<string>();
  const older = latest.run(() => held.promise);
  expect(await latest.run(async () => "EURUSD")).toEqual({ superseded: false, reply: "EURUSD" });
  held.resolve("EUR");
  expect(await older).toEqual({ superseded: true });
});

test("a failure counts only if it's the latest's, and a reset leaves none", async () => {
  const latest = new LatestOnly();
  const failing = () => Promise.reject(new Error("Market closed"));
  const [older, newer] = await Promise.all([latest.run(failing), latest.run(failing)]);
  expect(older.superseded).toBe(true);
  expect(newer.error?.message).toBe("Market closed");

  const pending = latest.run((signal) => {
    latest.cancel();
    return signal.aborted ? failing() : Promise.resolve("late");
  });
  expect(await pending).toEqual({ superseded: true });
});

import { LatestOnly } from "./latest";

const answerAfter = (milliseconds: number, answer: string) => () =>
  new Promise<string>((resolve) => setTimeout(resolve, milliseconds, answer));

test("the answer to an older search never replaces the newer one's", async () => {
  const latest = new LatestOnly();
  const [older, newer] = await Promise.all([
    latest.run(answerAfter(20, "EUR")),
    latest.run(answerAfter(1, "EURUSD")),
  ]);
  expect(older).toEqual({ superseded: true });
  expect(newer).toEqual({ superseded: false, reply: "EURUSD" });
});

test("a failure counts only if it's the latest's, and a reset leaves none", async () => {
  const latest = new LatestOnly();
  const failing = () => Promise.reject(new Error("Market closed"));
  const [older, newer] = await Promise.all([latest.run(failing), latest.run(failing)]);
  expect(older.superseded).toBe(true);
  expect(newer.error?.message).toBe("Market closed");

  const pending = latest.run((signal) => {
    latest.cancel();
    return signal.aborted ? failing() : answerAfter(1, "late")();
  });
  expect(await pending).toEqual({ superseded: true });
});

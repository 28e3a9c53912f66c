import { uniqueKeys } from "./uniqueKeys";

type Entry = { id?: string | number };

const keysOf = (entries: Entry[]) => entries.map(uniqueKeys(entries, ({ id }) => id));

test("entries without a unique ID get unique keys, and keep them when an entry is added at the top", () => {
  const entries: Entry[] = [{ id: 0 }, {}, { id: 7 }, { id: "1 7" }, {}, { id: 0 }, { id: 7 }];
  const keys = keysOf(entries);
  expect(new Set(keys).size).toBe(entries.length);
  for (const id of [0, 7, undefined, "1 7"]) {
    const [first = "", ...rest] = keysOf([{ id }, ...entries]);
    expect(rest).toEqual(keys);
    expect(keys).not.toContain(first);
  }
});

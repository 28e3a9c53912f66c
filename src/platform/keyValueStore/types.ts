/** What the plain store can keep: texts, figures, flags, and lists or records of them. */
export type StoredValue =
  | string
  | number
  | boolean
  | readonly StoredValue[]
  | { readonly [name: string]: StoredValue | null };

/**
 * Small values that outlast a restart, read and written at once without waiting. A value comes back
 * with the type it was stored with. Anyone with the phone in hand can read them: secrets belong in
 * the secure store.
 */
export interface KeyValueStore {
  getItem(name: string): StoredValue | undefined;
  /** `undefined` removes the entry: the back end leaves out what it doesn't have. */
  setItem(name: string, value: StoredValue | undefined): void;
  removeItem(name: string): void;
}

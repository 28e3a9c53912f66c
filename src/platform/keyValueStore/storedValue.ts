import type { StoredValue } from "./types";

/** A value as it lies in the store, back in its own type; one that can't be read counts as never written. */
export function readStoredValue(text: string | null | undefined): StoredValue | undefined {
  if (text == null) return undefined;
  try {
    const value: StoredValue | null = JSON.parse(text);
    return value ?? undefined;
  } catch {
    return undefined;
  }
}

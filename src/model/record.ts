export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** The listed fields of a record, in the order of the list. */
export function destructureObject<Source extends object, Key extends keyof Source>(
  source: Source,
  keys: readonly Key[],
): Pick<Source, Key> {
  const fields: Partial<Pick<Source, Key>> = {};
  for (const key of keys) fields[key] = source[key];
  // The compiler can't see that by now every key is there.
  return fields as Pick<Source, Key>;
}

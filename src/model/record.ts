export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** The listed fields of a record, in the order of the list. An absent record has no values. */
export function destructureObject<Source extends object, Key extends keyof Source>(
  source: Source,
  keys: readonly Key[],
): Pick<Source, Key>;
export function destructureObject<Source extends object, Key extends keyof Source>(
  source: Source | undefined,
  keys: readonly Key[],
): Partial<Pick<Source, Key>>;
export function destructureObject<Source extends object, Key extends keyof Source>(
  source: Source | undefined,
  keys: readonly Key[],
) {
  const fields: Partial<Pick<Source, Key>> = {};
  for (const key of keys) fields[key] = source?.[key];
  return fields;
}

/** Nothing for a text that isn't JSON. */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

import { isRecord } from "../../model/record";

/**
 * The kind of `result` that a request expects; a reply with another kind is a failed request. Inside
 * a record only the named fields are looked at, and only where present: back ends leave fields out
 * and add others.
 */
export type Shape<Value> = (value: unknown) => value is Value;

/** For the fields that would break a screen if they were of another kind, lists above all. */
type FieldShapes<Value> = { readonly [Field in keyof Value]?: (value: unknown) => boolean };

export const aText: Shape<string> = (value) => typeof value === "string";

export const aNumber: Shape<number> = (value): value is number => Number.isFinite(value);

export const aRecord =
  <Value extends object>(fields: FieldShapes<Value> = {}): Shape<Value> =>
  (value): value is Value =>
    isRecord(value) &&
    Object.entries<((value: unknown) => boolean) | undefined>(fields).every(
      ([name, fits]) => value[name] === undefined || fits?.(value[name]),
    );

export const aListOf =
  <Member>(member: Shape<Member>): Shape<Member[]> =>
  (value): value is Member[] =>
    Array.isArray(value) && value.every((entry) => member(entry));

export const aListOfRecords = <Member extends object>(fields?: FieldShapes<Member>) =>
  aListOf(aRecord<Member>(fields));

/** `null` means absent: takes such fields out of a parsed reply, at every depth. */
export function dropNullFields(value: unknown) {
  if (Array.isArray(value)) value.forEach(dropNullFields);
  else if (isRecord(value)) {
    for (const name in value) {
      if (value[name] === null) delete value[name];
      else dropNullFields(value[name]);
    }
  }
}

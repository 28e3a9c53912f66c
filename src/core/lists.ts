/**
 * Sorts by one field, in place: hand it a copy of a list that a service holds. Records that can't be
 * compared, as where the field is absent, keep their order.
 */
export const orderBy = <Item, Field extends keyof Item>(
  list: Item[],
  field: Field,
  order: "asc" | "desc" = "asc",
) => {
  const smallerFirst = order === "desc" ? 1 : -1;
  return list.sort((one, other) => {
    const [left, right] = [one[field], other[field]];
    return left < right ? smallerFirst : left > right ? -smallerFirst : 0;
  });
};

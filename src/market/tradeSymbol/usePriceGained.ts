import { useState } from "react";

/**
 * Returns whether the price rose at its last change: true for the first price, and `undefined`
 * without a price.
 */
export function usePriceGained(price: number | undefined): boolean | undefined {
  const [last, setLast] = useState({ price, gained: true });
  if (price === undefined) return undefined;
  if (price === last.price) return last.gained;
  const gained = last.price === undefined || price > last.price;
  setLast({ price, gained });
  return gained;
}

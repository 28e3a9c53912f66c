import { renderHook } from "@testing-library/react";

import { usePriceGained } from "./usePriceGained";

test("the arrow follows the last move, and there's none without a price", () => {
  const { result, rerender } = renderHook(({ price }) => usePriceGained(price), {
    initialProps: { price: undefined } as { price?: number },
  });
  const moves = [1.1, 1.0999, 1.0999, 1.1001, undefined].map((price) => {
    rerender({ price });
    return result.current;
  });
  expect(moves).toEqual([true, false, false, true, undefined]);
});

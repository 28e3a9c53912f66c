import { BigNumber } from "../../model/number";
import { isEmpty } from "./validators";

/** A field may be empty; what it holds must be a number. */
export const validNumberStringTest = (value: unknown) => {
  if (isEmpty(value)) return true;
  return (
    (typeof value === "string" || typeof value === "number") && new BigNumber(value).isFinite()
  );
};

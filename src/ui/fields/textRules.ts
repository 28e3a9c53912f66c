import { typedCommaToPoint } from "../../core/input/numericInput";
import { containsOnlyNumbers } from "../../core/input/validators";

interface TextRules {
  validRegex?: RegExp;
  onlyNumeric: boolean;
}

/** What a field shows after `typed` was entered over `shown`; none if it refuses the change. */
export function acceptTyped(shown: string, typed: string, { validRegex, onlyNumeric }: TextRules) {
  if (typed === "") return typed;
  if (onlyNumeric && !containsOnlyNumbers(typed)) return undefined;
  // `search` and not `test`, which skips what a global pattern has already seen.
  if (!validRegex || typed.search(validRegex) >= 0) return typed;
  // Many phone keyboards have no point beside the digits, only a comma.
  const withPoint = onlyNumeric ? typed : typedCommaToPoint(typed, shown);
  return withPoint.search(validRegex) >= 0 ? withPoint : undefined;
}

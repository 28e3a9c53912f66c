import { typedCommaToPoint, withLatinDigits } from "../../core/input/numericInput";
import { containsOnlyNumbers } from "../../core/input/validators";

interface TextRules {
  validRegex?: RegExp;
  onlyNumeric: boolean;
  /** A number is asked for, or a code of digits. */
  isNumber: boolean;
}

/** What a field shows after `entered` was typed over `shown`; none if it refuses the change. */
export function acceptTyped(
  shown: string,
  entered: string,
  { validRegex, onlyNumeric, isNumber }: TextRules,
) {
  const typed = isNumber ? withLatinDigits(entered) : entered;
  if (typed === "") return typed;
  if (onlyNumeric && !containsOnlyNumbers(typed)) return undefined;
  // `search` and not `test`, which skips what a global pattern has already seen.
  if (!validRegex || typed.search(validRegex) >= 0) return typed;
  // Many phone keyboards have no point beside the digits, only a comma.
  const withPoint = onlyNumeric ? typed : typedCommaToPoint(typed, shown);
  return withPoint.search(validRegex) >= 0 ? withPoint : undefined;
}

/** Whether more than one character came in at once, as by pasting. A part that was deleted is no text. */
export const isPasted = (entered: string, shown: string) =>
  entered.length > shown.length + 1 ||
  !Array.from({ length: entered.length + 1 }).some(
    (_, at) => shown.startsWith(entered.slice(0, at)) && shown.endsWith(entered.slice(at + 1)),
  );

import { useState } from "react";

/** For the content of a window, which is still seen sliding out after its subject is gone. */
export function useLastDefined<Value extends object>(value: Value | undefined) {
  const [last, setLast] = useState(value);
  if (value !== undefined && value !== last) setLast(value);
  return value ?? last;
}

import { useDeferredValue, useEffect, useState } from "react";

/**
 * A deferred value, handed on in a render that can't be interrupted. Each new price would start a
 * deferred render over. And FlashList changes its layouts while it renders new data: after a
 * discarded render they no longer fit its rows, and it throws.
 */
export function useValueAfterPaint<Value>(value: Value, initialValue?: Value) {
  const deferred = useDeferredValue(value, initialValue);
  const [shown, setShown] = useState(initialValue ?? value);
  // oxlint-disable-next-line react/set-state-in-effect -- the render of its own is the purpose
  useEffect(() => setShown(deferred), [deferred]);
  return shown;
}

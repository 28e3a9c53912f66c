/** From the end of one half to the end of the other. */
const DOUBLE_TAP_MS = 500;
/** How far, in points, a finger strays between the two. */
const DOUBLE_TAP_REACH = 30;

interface Press {
  nativeEvent?: { pageX?: number; pageY?: number; timestamp?: number; timeStamp?: number };
}

/** On the clock of `performance.now()`. Phones tell it in `timestamp`, browsers in `timeStamp`. */
export const timeOfTouch = (press: Press | undefined) =>
  press?.nativeEvent?.timestamp ?? press?.nativeEvent?.timeStamp;

let lastTap: { x: number; y: number; time: number } | undefined;

/**
 * Takes note of a press, and tells whether it is the second half of a double tap, whichever button got
 * the first. It goes by the time of the touch: drawing a new screen may keep the press waiting.
 */
export function trackDoubleTap(press: Press | undefined) {
  const { pageX: x, pageY: y } = press?.nativeEvent ?? {};
  const time = timeOfTouch(press);
  const first = lastTap;
  // A press by keyboard or screen reader has no place.
  lastTap = x && y && time ? { x, y, time } : undefined;
  if (!first || !lastTap) return false;
  return (
    lastTap.time - first.time < DOUBLE_TAP_MS &&
    Math.hypot(lastTap.x - first.x, lastTap.y - first.y) < DOUBLE_TAP_REACH
  );
}

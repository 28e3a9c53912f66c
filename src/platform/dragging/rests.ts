/** How much of a hand's speed (points a second) still counts as movement when it lets go. */
const MOMENTUM_SECONDS = 0.05;

/**
 * The rest that a slide goes to when the hand lets go: the next one in the direction of the movement
 * if that went far enough, else back to where it came from.
 */
export const restAfter = (
  from: number,
  place: number,
  velocity: number,
  rests: readonly number[],
  reach: number,
): number => {
  "worklet";
  const moved = place + velocity * MOMENTUM_SECONDS - from;
  if (Math.abs(moved) <= reach) return from;
  let next = from;
  for (const rest of rests) {
    const onTheWay = moved > 0 ? rest > from : rest < from;
    if (onTheWay && (next === from || Math.abs(rest - from) < Math.abs(next - from))) next = rest;
  }
  return next;
};

/** Places past the first or last rest are out of reach. */
export const withinRests = (place: number, rests: readonly number[]): number => {
  "worklet";
  return Math.min(Math.max(place, rests[0] ?? place), rests[rests.length - 1] ?? place);
};

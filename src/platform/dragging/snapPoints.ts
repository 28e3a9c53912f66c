/** How much of a hand's speed (points a second) still counts as movement when it lets go. */
const MOMENTUM_SECONDS = 0.05;

/**
 * The snap point that a slide goes to when the hand lets go: the next one in the direction of the movement
 * if that went far enough, else back to where it came from.
 */
export const snapPointAfter = (
  from: number,
  place: number,
  velocity: number,
  snapPoints: readonly number[],
  reach: number,
): number => {
  "worklet";
  const moved = place + velocity * MOMENTUM_SECONDS - from;
  if (Math.abs(moved) <= reach) return from;
  let next = from;
  for (const snapPoint of snapPoints) {
    const onTheWay = moved > 0 ? snapPoint > from : snapPoint < from;
    if (onTheWay && (next === from || Math.abs(snapPoint - from) < Math.abs(next - from)))
      next = snapPoint;
  }
  return next;
};

/** Places past the first or last snap point are out of reach. */
export const withinSnapPoints = (place: number, snapPoints: readonly number[]): number => {
  "worklet";
  return Math.min(
    Math.max(place, snapPoints[0] ?? place),
    snapPoints[snapPoints.length - 1] ?? place,
  );
};

import type { Frames } from "../rowsPage";

/** Watches the frames until the returned function is called. */
export function watchFrames(place: HTMLElement, rowHeight: number): () => Frames {
  const { left, width, height } = place.getBoundingClientRect();
  const lookedAt = [0.03, 0.25, 0.5, 0.75, 0.97].map((share) => share * height);
  // Where there's no row, one finds what the rows lie in.
  const isBlank = (y: number) =>
    (document.elementFromPoint(left + width / 4, y)?.clientHeight ?? Infinity) > 2 * rowHeight;

  const frames: Frames = { gaps: [], blank: 0 };
  let last: number | undefined;
  let request = requestAnimationFrame(function look(time) {
    request = requestAnimationFrame(look);
    if (last !== undefined) frames.gaps.push(time - last);
    last = time;
    if (lookedAt.some(isBlank)) frames.blank += 1;
  });
  return () => {
    cancelAnimationFrame(request);
    return frames;
  };
}

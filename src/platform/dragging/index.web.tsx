import { useEffect, useLayoutEffect, useRef, useState } from "react";
import type { ComponentRef } from "react";
import { View } from "react-native";

import { PullToRefresh } from "./PullToRefresh";
import { snapPointAfter, withinSnapPoints } from "./snapPoints";
import { trackPointerDrag } from "./trackPointerDrag";
import { EASE_MS } from "./types";
import type { Axis, DragAreaProps, Dragging, Pace, Slide, SlidingViewProps } from "./types";

export * from "./types";

const TRANSITIONS: Record<Pace, string> = {
  jump: "none",
  spring: "transform 320ms cubic-bezier(0.16, 1, 0.3, 1)",
  ease: `transform ${EASE_MS}ms ease-in-out`,
};

/** The pages that tests run in know no media. */
const prefersStillness = window.matchMedia?.("(prefers-reduced-motion: reduce)");

/** Moves its blocks by transforms, which the browser animates without laying anything out. */
class PageSlide implements Slide {
  readonly axis: Axis;
  /** Where it stands, or is on its way to, when no hand holds it. */
  snapPoint: number;
  private place: number;
  private readonly blocks = new Map<HTMLElement, number>();

  constructor(axis: Axis, start: number) {
    this.axis = axis;
    this.snapPoint = start;
    this.place = start;
  }

  moveTo(place: number, pace: Pace) {
    this.snapPoint = place;
    // Showing a movement lays the page out first, which is wasted where nothing moves.
    if (place !== this.place || pace === "jump") this.show(place, pace);
  }

  show(place: number, pace: Pace) {
    this.place = place;
    const stillness = prefersStillness?.matches ?? false;
    for (const [block, shift] of this.blocks) {
      // A jump that another movement follows has to be seen first, or that one starts elsewhere.
      if (pace !== "jump") block.getBoundingClientRect();
      block.style.transition = TRANSITIONS[stillness ? "jump" : pace];
      block.style.transform = this.transform(shift);
    }
  }

  /** Where it is seen now, which in the middle of a movement is neither start nor end. */
  seenPlace() {
    for (const [block, shift] of this.blocks) {
      const { m41, m42 } = new DOMMatrixReadOnly(getComputedStyle(block).transform);
      return (this.axis === "x" ? m41 : m42) - shift;
    }
    return this.place;
  }

  attach(block: HTMLElement, shift: number) {
    this.blocks.set(block, shift);
    block.style.transform = this.transform(shift);
    return () => {
      this.blocks.delete(block);
    };
  }

  private transform(shift: number) {
    const points = `${this.place + shift}px`;
    return this.axis === "x" ? `translateX(${points})` : `translateY(${points})`;
  }
}

function useSlide(axis: Axis, start: number) {
  const [slide] = useState(() => new PageSlide(axis, start));
  return slide;
}

/** The page's element behind a view. */
const elementOf = (view: ComponentRef<typeof View> | null) =>
  view instanceof HTMLElement ? view : null;

function SlidingView({ slide, shift = 0, ...rest }: SlidingViewProps<PageSlide>) {
  const view = useRef<ComponentRef<typeof View>>(null);
  useLayoutEffect(() => {
    const element = elementOf(view.current);
    return element ? slide.attach(element, shift) : undefined;
  }, [slide, shift]);
  return <View ref={view} {...rest} />;
}

function DragArea({
  slide,
  snapPoints,
  reach,
  friction = 1,
  disabled = false,
  onTake,
  onSnap,
  style,
  children,
}: DragAreaProps<PageSlide>) {
  const view = useRef<ComponentRef<typeof View>>(null);
  const settings = useRef({ snapPoints, reach, friction, onTake, onSnap });
  useEffect(() => {
    settings.current = { snapPoints, reach, friction, onTake, onSnap };
  });

  useEffect(() => {
    const element = elementOf(view.current);
    if (!element || disabled) return undefined;
    let taken = 0;
    let place = 0;
    return trackPointerDrag(element, {
      axis: slide.axis,
      onTake() {
        taken = slide.seenPlace();
        place = taken;
        settings.current.onTake?.();
      },
      onMove(travelled) {
        const { snapPoints, friction } = settings.current;
        place = withinSnapPoints(taken + travelled / friction, snapPoints);
        slide.show(place, "jump");
      },
      onRelease(velocity) {
        const { snapPoints, reach, friction, onSnap } = settings.current;
        const snapPoint = snapPointAfter(
          slide.snapPoint,
          place,
          velocity / friction,
          snapPoints,
          reach,
        );
        slide.moveTo(snapPoint, "spring");
        onSnap?.(snapPoint);
      },
    });
  }, [slide, disabled]);

  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}

export const dragging: Dragging<PageSlide> = {
  useSlide,
  SlidingView,
  DragArea,
  DragRoot: View,
  PullToRefresh,
};

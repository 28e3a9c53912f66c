import type { ComponentType, ReactElement, ReactNode } from "react";
import type { StyleProp, ViewProps, ViewStyle } from "react-native";

export type Axis = "x" | "y";

/** At once; as a quick rise that comes to rest; or evenly within `EASE_MS`. */
export type Pace = "jump" | "spring" | "ease";

export const EASE_MS = 300;

/**
 * A place on one axis, in points from where the layout puts things. Blocks stand at it and hands
 * move it, without any layout on the way.
 */
export interface Slide {
  readonly axis: Axis;
  moveTo(place: number, pace: Pace): void;
}

export interface SlidingViewProps<S extends Slide> extends ViewProps {
  slide: S;
  /** How far from the slide's place this block stands. */
  shift?: number;
}

export interface DragAreaProps<S extends Slide> {
  slide: S;
  /** Where the slide may come to rest, from the lowest place up. A hand can't take it past the ends. */
  snapPoints: readonly number[];
  /** How far the slide must be moved, its momentum included, to go on to the next snap point. */
  reach: number;
  /** 2 lets the slide move half as far as the hand. */
  friction?: number;
  disabled?: boolean;
  onTake?(): void;
  /** The hand has let go, and the slide is on its way to this snap point. */
  onSnap?(place: number): void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

export interface PullToRefreshProps {
  refreshing: boolean;
  onRefresh(): void;
  color: string;
  backgroundColor: string;
  /** Points between the list's top and the resting spinner. */
  offset: number;
  /** A scrolling list hands these over when this is its `refreshControl`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactElement;
}

export interface Dragging<S extends Slide> {
  /** `start` counts at the first render. */
  useSlide(axis: Axis, start: number): S;
  SlidingView: ComponentType<SlidingViewProps<S>>;
  DragArea: ComponentType<DragAreaProps<S>>;
  /** Hands reach drag areas only inside one. Each window of its own needs one. */
  DragRoot: ComponentType<ViewProps>;
  PullToRefresh: ComponentType<PullToRefreshProps>;
}

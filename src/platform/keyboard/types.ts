import type { ComponentType, ReactNode } from "react";
import type { ScrollViewProps, ViewProps } from "react-native";

export interface Scroller {
  scrollTo(place: { y: number; animated: boolean }): void;
}

export interface AwareScrollViewProps extends ScrollViewProps {
  ref?: (scroller: Scroller | null) => void;
  /** How many points above the keyboard the focused field comes to stand. */
  bottomOffset?: number;
}

export interface AvoidingViewProps extends ViewProps {
  /** While false, the keyboard covers it. */
  enabled?: boolean;
}

export interface KeyboardFacility {
  /** Once, around the whole app. */
  Provider: ComponentType<{ children: ReactNode }>;
  /** Scrolls the focused field above the keyboard. */
  ScrollView: ComponentType<AwareScrollViewProps>;
  /** Pads its lower edge by as much as the keyboard covers of it. */
  AvoidingView: ComponentType<AvoidingViewProps>;
}

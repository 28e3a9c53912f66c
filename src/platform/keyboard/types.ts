import type { ComponentType, ReactNode } from "react";
import type { ScrollViewProps, ViewProps } from "react-native";

export interface KeyboardFacility {
  /** Once, around the whole app. */
  Provider: ComponentType<{ children: ReactNode }>;
  /** Scrolls the focused field to `bottomOffset` points above the keyboard. */
  ScrollView: ComponentType<ScrollViewProps & { bottomOffset: number }>;
  /** Pads its lower edge by as much as the keyboard covers of it. */
  AvoidingView: ComponentType<ViewProps>;
}

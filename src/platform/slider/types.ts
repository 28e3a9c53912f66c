import type { SliderProps } from "@react-native-community/slider";
import type { ComponentType } from "react";

export type PlatformSliderProps = Omit<SliderProps, "ref" | "inverted">;

/** Its least value lies where the lines of the language begin. */
export type SliderComponent = ComponentType<PlatformSliderProps>;

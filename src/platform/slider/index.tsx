import Slider from "@react-native-community/slider";

import type { SliderComponent } from "./types";

export type * from "./types";

export const PlatformSlider: SliderComponent = Slider;

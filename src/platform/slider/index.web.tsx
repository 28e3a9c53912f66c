import Slider from "@react-native-community/slider";

import type { SliderComponent } from "./types";

export type * from "./types";

/** From right to left the library's track is drawn mirrored, but a touch is measured from the left. */
export const PlatformSlider: SliderComponent = (props) => (
  <div style={{ touchAction: "none" }}>
    <Slider {...props} inverted={document.dir === "rtl"} />
  </div>
);

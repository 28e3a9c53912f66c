import { useTheme } from "../../core/theme/theme";
import { PlatformSlider } from "../../platform/slider";
import type { PlatformSliderProps } from "../../platform/slider";

export function Slider(props: PlatformSliderProps) {
  const { colors } = useTheme().theme;
  return (
    <PlatformSlider
      minimumTrackTintColor={colors.primary}
      maximumTrackTintColor={colors.background[2]}
      thumbTintColor={colors.primary}
      {...props}
    />
  );
}

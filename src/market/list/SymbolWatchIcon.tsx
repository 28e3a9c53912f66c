import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import { CustomTouchableOpacity } from "../../ui/buttons/CustomTouchableOpacity";
import { FontAwesomeIcon } from "../../ui/Icon";
import { hitSlopFor } from "../../ui/sizes";
import { EDataTestId } from "../../ui/testIds";

interface SymbolWatchIconProps {
  watch: boolean;
  /** In design units. */
  size?: number;
  /** Without it the star only shows: what it stands on takes the tap. */
  onPress?: () => void;
}

/** The star of a favourite. */
export function SymbolWatchIcon({ watch, size = 12, onPress }: SymbolWatchIconProps) {
  const { primary, text } = useTheme().theme.colors;
  const { t } = useTranslation();
  const star = (
    <FontAwesomeIcon
      name={watch ? "star" : "star-o"}
      size={size}
      color={watch ? primary : text[2]}
      testID={EDataTestId.CHART_STAR_SYMBOL}
    />
  );
  if (!onPress) return star;
  return (
    <CustomTouchableOpacity
      role="checkbox"
      aria-checked={watch}
      aria-label={t("Favourites")}
      hitSlop={hitSlopFor(convertSize(size))}
      onPress={onPress}
    >
      {star}
    </CustomTouchableOpacity>
  );
}

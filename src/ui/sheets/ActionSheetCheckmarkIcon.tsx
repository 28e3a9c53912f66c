import { useTheme } from "../../core/theme/theme";
import { IoniconsIcon } from "../Icon";

/** Marks the chosen row of a list. */
export function ActionSheetCheckmarkIcon() {
  const { theme } = useTheme();
  return <IoniconsIcon name="checkmark-sharp" color={theme.colors.primary} />;
}

import { schemeToTheme, useTheme } from "../../core/theme/theme";

/** The appearance on screen, which under "SYSTEM" is the device's. */
export const useResolvedMobileTheme = () => schemeToTheme(useTheme().theme.scheme);

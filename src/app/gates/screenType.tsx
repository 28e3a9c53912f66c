import type { ReactElement } from "react";

import { isDarkTheme, useTheme } from "../../core/theme/theme";
import {
  SvgIcForceUpdateDark,
  SvgIcForceUpdateLight,
  SvgIcMaintenanceDark,
  SvgIcMaintenanceLight,
  SvgIcUpdatingDark,
  SvgIcUpdatingLight,
} from "../../ui/illustrations";

/** The screens that use `GateScreen`. */
export const EScreenType = { MAINTENANCE: 0, FORCE_UPDATE: 1, OTA_UPDATE: 2 } as const;
export type EScreenType = (typeof EScreenType)[keyof typeof EScreenType];

const illustrations: Record<EScreenType, { dark: ReactElement; light: ReactElement }> = {
  [EScreenType.MAINTENANCE]: {
    dark: <SvgIcMaintenanceDark />,
    light: <SvgIcMaintenanceLight />,
  },
  [EScreenType.FORCE_UPDATE]: {
    dark: <SvgIcForceUpdateDark />,
    light: <SvgIcForceUpdateLight />,
  },
  [EScreenType.OTA_UPDATE]: { dark: <SvgIcUpdatingDark />, light: <SvgIcUpdatingLight /> },
};

export function useIllustration(screenType: EScreenType) {
  const { theme } = useTheme();
  return illustrations[screenType][isDarkTheme(theme.scheme) ? "dark" : "light"];
}

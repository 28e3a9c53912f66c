import { View } from "react-native";

import { mixpanelAnalysisService } from "../../analytics/analytics";
import { useCompanyWithKeys } from "../../core/company";
import { validateCompanyAccess } from "../../core/companyAccess";
import { convertSize } from "../../core/device";
import { EMobileBottomTabRoutes, navigate } from "../../core/navigation";
import { useTheme } from "../../core/theme";
import { useTranslation } from "../../core/translation";
import { AndroidText } from "../../ui/AndroidText";
import { CustomTouchableOpacity } from "../../ui/CustomTouchableOpacity";
import { createStyles } from "../../ui/styles";
import { mapMobileRouteToMixpanelPage, tabItems } from "./tabItems";
import type { TabRoute } from "./tabItems";

/** In design units. Screens whose content must stay clear of the bar leave as much room. */
export const BOTTOM_BAR_BASE_HEIGHT = 44;

/** `state` is the navigator's: its index counts the Info tab also where the broker offers none. */
export function CustomButtonTabBar({ state }: { state: { index: number } }) {
  const { t } = useTranslation();
  const { theme } = useTheme();
  const styles = useStyles();
  const { company } = useCompanyWithKeys(["company"]);
  const access = validateCompanyAccess(company);
  const hasInfo =
    access.hasNewsAccess ||
    access.hasSignal ||
    access.hasCalendarAccess ||
    access.hasEducationalVideo;

  const open = (route: TabRoute) => {
    navigate(route);
    mixpanelAnalysisService.page.pageClick(mapMobileRouteToMixpanelPage(route));
  };

  return (
    <View role="tablist" style={styles.bar}>
      {tabItems.map(({ route, label, icon, testID }, index) => {
        if (route === EMobileBottomTabRoutes.INFO && !hasInfo) return null;
        const isSelected = index === state.index;
        const color = isSelected ? theme.colors.primary : theme.colors.text[1];
        return (
          <CustomTouchableOpacity
            key={route}
            role="tab"
            aria-selected={isSelected}
            testID={testID}
            style={styles.item}
            onPress={() => open(route)}
          >
            <View style={styles.icon}>{icon(color)}</View>
            <AndroidText numberOfLines={1} style={[styles.label, { color }]}>
              {t(label)}
            </AndroidText>
          </CustomTouchableOpacity>
        );
      })}
    </View>
  );
}

const useStyles = createStyles(({ colors }) => ({
  bar: {
    height: convertSize(BOTTOM_BAR_BASE_HEIGHT) + 1,
    flexDirection: "row",
    borderTopWidth: 1,
    borderTopColor: colors.border[0],
    backgroundColor: colors.background[0],
  },
  // The whole bar can be hit. A long label takes room from the short ones.
  item: {
    flexGrow: 1,
    flexShrink: 1,
    minWidth: 44,
    alignItems: "center",
    justifyContent: "center",
    paddingHorizontal: 2,
  },
  icon: { height: convertSize(20), justifyContent: "center" },
  label: { fontSize: convertSize(12), fontWeight: "500" },
}));

import { DefaultTheme, NavigationContainer } from "@react-navigation/native";
import { memo, useEffect, useMemo, useState } from "react";
import { useWindowDimensions } from "react-native";

import { useCompanyWithKeys } from "../core/company/company";
import { navigationRef } from "../core/navigation";
import type { ThemeFonts } from "../core/theme/palettes";
import { useTheme } from "../core/theme/theme";
import { LaunchImage, launchScreen } from "../platform/launchScreen";
import { setPageTitle } from "../platform/pageTitle";
import { useAuthWithKeys } from "../session/auth";
import { PortalProvider } from "../ui/alert";
import { loadAllTextFonts, loadThemeFonts } from "../ui/text/fonts";
import { RootNavigation } from "./RootNavigation";
import { StatusBar } from "./StatusBar";
import { useStartUpLanguage } from "./useStartUpLanguage";

/** Milliseconds in which the launch image is drawn below the system's own. */
const LAUNCH_SCREEN_OVERLAP = 350;

/**
 * The launch image until theme, company and session are known, then the app. When the session is
 * resumed anew, the navigation starts anew too.
 */
export function Screens() {
  const { ready, theme } = useTheme();
  const { splashLoading } = useAuthWithKeys(["splashLoading"]);
  const { loading, company } = useCompanyWithKeys(["loading", "company"]);
  const hasFonts = useFonts(theme.font);
  const [hasBegun, setHasBegun] = useState(false);
  const { width, height } = useWindowDimensions();
  useStartUpLanguage();

  const brokerName = company?.name;
  useEffect(() => {
    if (brokerName) setPageTitle(brokerName);
  }, [brokerName]);

  useEffect(() => {
    const timer = setTimeout(launchScreen.hide, LAUNCH_SCREEN_OVERLAP);
    return () => clearTimeout(timer);
  }, []);

  // Any face may turn out to be the broker's. A phone doesn't lay its texts out again for one that comes late.
  const isBrokerUnknown = !loading && !company;
  useEffect(() => {
    if (isBrokerUnknown) void loadAllTextFonts();
  }, [isBrokerUnknown]);

  // A face that comes with a late profile takes nobody's screen away.
  if (!ready || !(hasFonts || hasBegun) || splashLoading || loading) {
    return <LaunchImage width={width} height={height} />;
  }
  if (!hasBegun) setHasBegun(true);
  return <Navigation />;
}

/** Doesn't render with `Screens`, which follows the start-up to its end and the window's size. */
const Navigation = memo(function Navigation() {
  const background = useTheme().theme.colors.background[0];
  const navigationTheme = useMemo(
    () => ({ ...DefaultTheme, colors: { ...DefaultTheme.colors, background } }),
    [background],
  );
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={navigationTheme}
      documentTitle={{ enabled: false }}
    >
      <PortalProvider>
        <StatusBar />
        <RootNavigation />
      </PortalProvider>
    </NavigationContainer>
  );
});

function useFonts(font: ThemeFonts) {
  const [loaded, setLoaded] = useState<ThemeFonts>();
  useEffect(() => {
    void loadThemeFonts(font).then(() => setLoaded(font));
  }, [font]);
  return loaded === font;
}

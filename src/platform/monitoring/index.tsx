import type * as Kit from "@datadog/mobile-react-native";
import { useState } from "react";
import { hasKit } from "../buildSettings";
import type { Monitoring, MonitoringConfiguration, MonitoringProviderProps } from "./types";

export type * from "./types";

const kit: typeof Kit | undefined = hasKit("datadog")
  ? require("@datadog/mobile-react-native")
  : undefined;

function kitConfiguration(
  { DatadogProviderConfiguration, InitializationMode, SdkVerbosity, TrackingConsent }: typeof Kit,
  settings: MonitoringConfiguration,
) {
  const configuration = new DatadogProviderConfiguration(
    settings.clientToken,
    settings.environment,
    TrackingConsent.GRANTED,
    {
      site: settings.site,
      verbosity: SdkVerbosity.ERROR,
      rumConfiguration: {
        applicationId: settings.applicationId,
        trackInteractions: settings.trackUserInteractions,
        trackResources: settings.trackResources,
        trackErrors: settings.trackErrors,
        nativeCrashReportEnabled: settings.nativeCrashReports,
        longTaskThresholdMs: settings.longTaskThresholdMs,
        sessionSampleRate: settings.sessionSamplingRate,
      },
    },
  );
  configuration.initializationMode = InitializationMode.ASYNC;
  return configuration;
}

export function MonitoringProvider({ configuration, children }: MonitoringProviderProps) {
  const [settings] = useState(() => kit && configuration && kitConfiguration(kit, configuration));
  if (!kit || !settings) return children;
  return <kit.DatadogProvider configuration={settings}>{children}</kit.DatadogProvider>;
}

export const monitoring: Monitoring = {
  trackScreens(source) {
    if (!kit) return () => {};
    const { DdRum } = kit;
    let shown: string | undefined;
    const follow = () => {
      const route = source.getCurrentRoute();
      if (!route || route.key === shown) return;
      shown = route.key;
      DdRum.startView(route.key, route.name).catch(() => {}); // ends the view before it
    };
    follow();
    return source.addListener("state", follow);
  },
  setUser({ id, tenantId }) {
    kit?.DdSdkReactNative.setUserInfo({ id, extraInfo: { tenantId } }).catch(() => {});
  },
};

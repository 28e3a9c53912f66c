import { useEffect } from "react";

import {
  useAdjustTrackingEnabled,
  useAppsFlyerTrackingEnabled,
  useSocialEventsEnabled,
} from "../../analytics/attributionAccess";

/** For brokers who advertise: once their profile is there, the user is asked and the kits start. */
export function useAttribution() {
  const appsFlyer = useAppsFlyerTrackingEnabled();
  const adjust = useAdjustTrackingEnabled();
  const socialEvents = useSocialEventsEnabled();

  useEffect(() => {
    if (!appsFlyer && !adjust && !socialEvents) return undefined;
    const started = import("./kits").then(({ startAttribution }) =>
      startAttribution({ appsFlyer, adjust, socialEvents }),
    );
    started.catch((error: unknown) => console.warn("No attribution:", error));
    return () => void started.then((end) => end()).catch(() => {});
  }, [appsFlyer, adjust, socialEvents]);
}

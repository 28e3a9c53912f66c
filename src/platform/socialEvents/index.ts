import type * as Kit from "react-native-fbsdk-next";

import { hasKit } from "../buildSettings";
import type { LoadSocialEvents } from "./types";

export type * from "./types";

export const loadSocialEvents: LoadSocialEvents = () => {
  if (!hasKit("facebook")) throw new Error("This build comes without the kit");
  const { AppEventsLogger, Settings }: typeof Kit = require("react-native-fbsdk-next");
  return {
    async start(appId) {
      // First: on iPhones the kit allows no setting before it, and a debug build of it ends the app.
      Settings.initializeSDK();
      Settings.setAppID(appId);
      // The build has it off until the user agrees. It is how an event is matched to an advertisement.
      Settings.setAdvertiserIDCollectionEnabled(true);
      await Settings.setAdvertiserTrackingEnabled(true);
    },
    logRegistration({ method, contentId }) {
      const { AppEvents, AppEventParams } = AppEventsLogger;
      AppEventsLogger.logEvent(AppEvents.CompletedRegistration, {
        [AppEventParams.RegistrationMethod]: method,
        [AppEventParams.ContentID]: contentId,
      });
    },
  };
};

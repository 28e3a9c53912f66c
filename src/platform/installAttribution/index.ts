import type * as Kit from "react-native-appsflyer";
import { hasKit } from "../buildSettings";
import type { LoadInstallAttribution } from "./types";

export type * from "./types";

export const loadInstallAttribution: LoadInstallAttribution = () => {
  if (!hasKit("appsflyer")) throw new Error("This build comes without the kit");
  const { default: kit }: typeof Kit = require("react-native-appsflyer");
  return {
    start({ key, appId, onInstallData, onInstallFailure, onDeepLink }) {
      kit.onInstallConversionData(onInstallData);
      kit.onInstallConversionFailure(onInstallFailure);
      kit.onDeepLink(({ deepLinkStatus, data }) =>
        onDeepLink({ status: deepLinkStatus.toLowerCase(), data }),
      );
      return kit.initSdk({
        devKey: key,
        ...(appId !== undefined && { appId }),
        isDebug: false,
        onInstallConversionDataListener: true,
        onDeepLinkListener: true,
        timeToWaitForATTUserAuthorization: 10,
      });
    },
    logEvent: (name, values) => kit.logEvent(name, values),
  };
};

import type * as Kit from "react-native-appsflyer";

import { isRecord } from "../../model/record";
import { hasKit } from "../buildSettings";
import type { LoadInstallAttribution } from "./types";

export type * from "./types";

/** Those of the last start, each as the function that removes it. */
let listeners: (() => void)[] = [];

/** A link that wasn't found comes without data, whatever the kit's types say. */
const deliveryOf = (status: unknown, data: unknown) => ({
  status: String(status).toLowerCase(),
  data: isRecord(data) ? data : {},
});

export const loadInstallAttribution: LoadInstallAttribution = () => {
  if (!hasKit("appsflyer")) throw new Error("This build comes without the kit");
  const { default: kit }: typeof Kit = require("react-native-appsflyer");
  return {
    start({ key, appId, onInstallData, onInstallFailure, onDeepLink }) {
      for (const remove of listeners) remove();
      listeners = [
        kit.onInstallConversionData(({ status, data }) => onInstallData(deliveryOf(status, data))),
        kit.onInstallConversionFailure(onInstallFailure),
        kit.onDeepLink(({ deepLinkStatus, data }) => onDeepLink(deliveryOf(deepLinkStatus, data))),
      ];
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

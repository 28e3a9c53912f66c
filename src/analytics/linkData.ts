import { Service, useService } from "../core/state/service";

/** The advertisement or link that brought the user. */
export type DeepLinkData = {
  campaign?: string;
  mediaSource?: string;
  /** What the link asks the app to open */
  deepLinkValue?: string;
  afAd?: string;
  afXp?: string;
  /** It led to the store first: the app was installed for it. */
  isDeferred: boolean;
  installTime?: string;
  clickTime?: string;
};

/** Kept for as long as the app runs. The attribution kit delivers it, at any time. */
class LinkDataService extends Service<{ storedDeepLinkData?: DeepLinkData }> {
  constructor() {
    super();
    this.context = { storedDeepLinkData: undefined };
  }

  keep(data: DeepLinkData) {
    this.context.storedDeepLinkData = data;
  }
}

export const linkDataService = new LinkDataService();

/** What the latest link asks the app to open. */
export const useDeepLinkValue = () =>
  useService(linkDataService, ({ storedDeepLinkData }) => storedDeepLinkData?.deepLinkValue);

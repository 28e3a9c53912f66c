import { Service } from "../core/state/service";
import type { EAssetsOrderTab } from "../model/order";

type AppNavigationContext = {
  /** Where the Transaction screen opens, unless it's told: the tab of the order edited last. */
  transactionSelectedTab?: EAssetsOrderTab;
};

/** A choice that one screen leaves for another that opens later. It holds until the app stops. */
class AppNavigationService extends Service<AppNavigationContext> {
  constructor() {
    super();
    this.context = { transactionSelectedTab: undefined };
  }

  setTransactionSelectedTab(tab: EAssetsOrderTab) {
    this.context.transactionSelectedTab = tab;
  }
}

export const appNavigationService = new AppNavigationService();

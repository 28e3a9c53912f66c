import { companyService } from "../core/company/company";
import { userPreferenceService } from "../core/preferences";
import type { OpenOrder } from "../model/orderRecords";
import type { ELoginAs, ELoginSource } from "../model/session";
import type { TradingAccount, TradingAccountBalances } from "../model/session";

export interface ReportedSession {
  source?: ELoginSource;
  loginAs?: ELoginAs;
  selectedTradingAccount?: TradingAccount;
  selectedTradingAccountBalances?: TradingAccountBalances;
}

export interface AnalyticsSources {
  session(): ReportedSession;
  isFullChart(): boolean;
  /** With their live profits. */
  openPositions(): readonly Pick<OpenOrder, "orderId" | "profit">[];
}

/** What events tell of the layers above this one. `app/` fills it in as those are loaded. */
export const analyticsSources: AnalyticsSources = {
  session: () => ({}),
  isFullChart: () => false,
  openPositions: () => [],
};

/** The state of the app at the moment of an event: all that its properties depend on but the language. */
export const currentAppState = () => ({
  session: analyticsSources.session(),
  isFullChart: analyticsSources.isFullChart(),
  openPositions: analyticsSources.openPositions(),
  isOneClick: userPreferenceService.context.isUserOCTEnable,
  isMT5: companyService.isMT5,
  /** Hours east of UTC, while trading follows the server's clock. */
  serverOffset: companyService.getTimezoneOffset(),
});

export type AppState = ReturnType<typeof currentAppState>;

/** Whoever signs in. Watchlists, preferences and the like belong to the user, not to an account. */
export interface User {
  id: number;
  name: string;
  /** Without one there is no company login: the user came with an account that signs in directly. */
  email?: string;
  userName?: string;
  /** Dial code, "-" and number. */
  phone?: string;
  password: string;
  language?: string;
  /** The accounts of the company login, in the order of their numbers. */
  accounts: number[];
  /** Where the next company sign-in starts. */
  selected?: number;
}

export type AccountCurrency = "USD" | "EUR" | "THB";

/** What an account is. Its money is kept by the trading area. */
export interface Account {
  /** The login. */
  number: number;
  userId: number;
  name: string;
  isDemo: boolean;
  /** 1 live, 2 demo. */
  serverId: 1 | 2;
  currency: AccountCurrency;
  leverage: number;
  password: string;
  investorPassword: string;
  group: string;
  /** Names the account's topic: `metatrader/<traderSubscription>`. */
  traderSubscription: string;
  /** Names the price topics: `symbol/<marketSubscription>/<symbol>`. */
  marketSubscription: string;
  canSwitch: boolean;
  /** Percent of the margin level. */
  marginCall: number;
  marginStopout: number;
  expires?: number;
}

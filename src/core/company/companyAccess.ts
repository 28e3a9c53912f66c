import type { CompanyProfile } from "../../model/company";

/** What the sign-in, watchlist and assets screens offer. */
export type CompanyAccess = {
  news: boolean;
  margin: boolean;
  signal: boolean;
  calendar: boolean;
  copyTrade: boolean;
  resetPassword: boolean;
  changePassword: boolean;
  customerService: boolean;
  topGainer: boolean;
  topLoser: boolean;
  topPick: boolean;
  portfolioPieChart: boolean;
  fundManagement: boolean;
  companyLoginConfig: boolean;
  mt4LiveLoginConfig: boolean;
  mt4DemoLoginConfig: boolean;
  mt5LiveLoginConfig: boolean;
  mt5DemoLoginConfig: boolean;
};

/** Lists that a profile leaves out, or gives as null, are empty. */
const listsOf = (profile: CompanyProfile | undefined) => ({
  products: profile?.mainProductCodeList ?? [],
  addOns: profile?.subProductCodeList ?? [],
  features: profile?.featureList ?? [],
  logins: profile?.loginConfigList ?? [],
  flags: profile?.companyConfigEnabledFlagList ?? [],
  subscriptions: profile?.companySubscriptionList ?? [],
});

type Lists = ReturnType<typeof listsOf>;

const hasMetaTrader = ({ products }: Lists) =>
  products.includes("METATRADER4") || products.includes("METATRADER5");

export const companyAccessOf = (profile: CompanyProfile | undefined): CompanyAccess => {
  const lists = listsOf(profile);
  const { addOns, features, logins } = lists;
  return {
    news: addOns.includes("NEWS"),
    margin: hasMetaTrader(lists),
    signal: addOns.includes("SIGNAL"),
    calendar: addOns.includes("CALENDAR"),
    copyTrade: addOns.includes("COPY_TRADE"),
    resetPassword: features.includes("RESET_PASSWORD"),
    changePassword: features.includes("CHANGE_PASSWORD"),
    customerService: features.includes("CUSTOMER_SERVICE"),
    topGainer: features.includes("TOP_GAINER"),
    topLoser: features.includes("TOP_LOSER"),
    topPick: features.includes("TOP_PICK"),
    portfolioPieChart: features.includes("PIE_CHART"),
    fundManagement: profile?.fundManagement ?? false,
    companyLoginConfig: logins.includes("COMPANY"),
    mt4LiveLoginConfig: logins.includes("METATRADER4_LIVE"),
    mt4DemoLoginConfig: logins.includes("METATRADER4_DEMO"),
    mt5LiveLoginConfig: logins.includes("METATRADER5_LIVE"),
    mt5DemoLoginConfig: logins.includes("METATRADER5_DEMO"),
  };
};

/**
 * What a screen may show. Stricter than `CompanyAccess` in places: `hasSignal` asks for the add-on
 * and for its flag, where `signal` is the add-on alone.
 */
export const validateCompanyAccess = (profile: CompanyProfile | undefined) => {
  const lists = listsOf(profile);
  const { addOns, features, logins, flags, subscriptions } = lists;

  const hasNewsAccess = addOns.includes("NEWS");
  const hasSignalAccess = addOns.includes("SIGNAL");
  const hasCalendarAccess = addOns.includes("CALENDAR");
  const hasEducationAccess = addOns.includes("EDUCATION");
  const signalSubscription = subscriptions.find(({ productCode }) => productCode === "SIGNAL");
  const hasPremiumSignalAccess = signalSubscription?.productSubscription === "PREMIUM";

  return {
    hasNewsAccess,
    hasMarginAccess: hasMetaTrader(lists),
    hasSignalAccess,
    hasCalendarAccess,
    hasCopyTradeAccess: addOns.includes("COPY_TRADE"),
    hasDealerAccess: addOns.includes("DEALER"),
    hasEducationAccess,
    hasTradingViewChartAccess: addOns.includes("TRADING_VIEW"),
    hasAccountClosureAccess: features.includes("ACCOUNT_CLOSURE"),
    hasResetPasswordAccess: features.includes("RESET_PASSWORD"),
    hasChangePasswordAccess: features.includes("CHANGE_PASSWORD"),
    hasCustomerServiceAccess: features.includes("CUSTOMER_SERVICE"),
    hasTopGainerAccess: features.includes("TOP_GAINER"),
    hasTopLoserAccess: features.includes("TOP_LOSER"),
    hasTopPickAccess: features.includes("TOP_PICK"),
    hasExperienceAccess: features.includes("EXPERIENCE"),
    hasFundManagementAccess: profile?.fundManagement ?? false,
    hasForgotPasswordAccess: features.includes("FORGOT_PASSWORD"),
    hasCompanyLoginConfig: logins.includes("COMPANY"),
    hasMT4LiveLoginConfig: logins.includes("METATRADER4_LIVE"),
    hasMT4DemoLoginConfig: logins.includes("METATRADER4_DEMO"),
    hasMT5LiveLoginConfig: logins.includes("METATRADER5_LIVE"),
    hasMT5DemoLoginConfig: logins.includes("METATRADER5_DEMO"),
    hasPremiumSignalAccess,
    hasFreemiumSignalAccess: hasSignalAccess && !hasPremiumSignalAccess,
    hasThirdPartyAccess: hasNewsAccess || hasSignalAccess || hasCalendarAccess,
    hasDemoAccountCreation: flags.includes("DEMO_ACCOUNT_CREATION"),
    hasOneClickTrading: flags.includes("ONE_CLICK_TRADING"),
    hasEducationalVideo: hasEducationAccess && flags.includes("EDUCATIONAL_VIDEO"),
    hasSignal: hasSignalAccess && flags.includes("SIGNAL"),
    hasPretradeDetails: flags.includes("PRETRADE_DETAILS"),
    hasEstimatedMarginRequired: flags.includes("ESTIMATED_MARGIN_REQUIRED"),
    hasTradingViewChart: flags.includes("TRADING_VIEW"),
  };
};

export type CompanyAccessFlags = ReturnType<typeof validateCompanyAccess>;

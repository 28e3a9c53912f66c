import { paymentUrl } from "../../../account/accountAPI";
import { leave } from "../../../account/leaving";
import { resultOf } from "../../../core/api/result";
import { openInAppBrowser, openInAppBrowserWhenKnown } from "../../../core/links";
import { EMobileMainRoutes, navigate } from "../../../core/navigation";
import { SingleFlight } from "../../../core/state/singleFlight";
import type { TradingAccount } from "../../../model/session";
import { authService } from "../../../session/auth";
import { demoAccountDestination, liveSignUpDestination } from "./destinations";
import type { Destination } from "./destinations";

const selectedAccount = () => authService.context.selectedTradingAccount;
/** Two servers may have accounts of one number. */
const keyOf = (account: TradingAccount | undefined) =>
  [account?.metatraderId, account?.serverId].join();

/** Goes there if it's inside the app. A page's address is handed back, for the caller to open. */
function goTo(destination: Destination): string | undefined {
  switch (destination.kind) {
    case "PAGE":
      return destination.url;
    case "SIGN_UP_FORM":
      void leave({ loginAsDemo: true, navigateToSignUpForm: true });
      break;
    case "DEMO_LOGIN":
      void leave({ loginAsDemo: true });
      break;
    case "DEMO_FORM":
      navigate(EMobileMainRoutes.DEMO_CREATION, {
        publicAuth: false,
        accountName: selectedAccount()?.accountName,
      });
  }
  return undefined;
}

/** A live account for the user of a demo account, and the other way round. */
export function startAccount() {
  const isDemo = selectedAccount()?.isDemo;
  openInAppBrowser(goTo(isDemo ? liveSignUpDestination() : demoAccountDestination()));
}

const askingForPage = new SingleFlight<string | undefined, string>();

/** Opens the payment page; a demo account that has none is led to a live account instead. */
export function transferFunds(isHomeShown: () => boolean) {
  const account = selectedAccount();
  return askingForPage.run(() => {
    const page = paymentPageOf(account, isHomeShown);
    openInAppBrowserWhenKnown(page);
    return page;
  }, keyOf(account));
}

async function paymentPageOf(account: TradingAccount | undefined, isHomeShown: () => boolean) {
  const result = await resultOf(paymentUrl());
  // An answer that comes late must not sign out a user who has gone on to place an order, nor open
  // the page of an account that has been left.
  const isStillWanted = isHomeShown() && keyOf(selectedAccount()) === keyOf(account);
  if (!result.success || !isStillWanted) return undefined;
  if (result.data) return result.data;
  return account?.isDemo ? goTo(liveSignUpDestination()) : undefined;
}

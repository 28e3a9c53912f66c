import { companyService } from "../core/company/company";
import { validateCompanyAccess } from "../core/company/companyAccess";
import type { CompanyAccessFlags } from "../core/company/companyAccess";
import { Service, useService } from "../core/state/service";

export const EInfoTab = {
  NEWS: "NEWS",
  SIGNAL: "SIGNAL",
  CALENDAR: "CALENDAR",
  EDUCATION: "EDUCATION",
} as const;
export type EInfoTab = (typeof EInfoTab)[keyof typeof EInfoTab];

/** In the order in which they are offered. */
const defaultTab = (access: CompanyAccessFlags): EInfoTab | undefined => {
  if (access.hasNewsAccess) return EInfoTab.NEWS;
  if (access.hasSignal) return EInfoTab.SIGNAL;
  if (access.hasCalendarAccess) return EInfoTab.CALENDAR;
  return access.hasEducationalVideo ? EInfoTab.EDUCATION : undefined;
};

interface InfoContext {
  activeTab?: EInfoTab;
}

/**
 * What the Info screen shows. Whoever sends the user there sets the tab first, then opens the screen,
 * which forgets it when it's left.
 */
export class InfoService extends Service<InfoContext> {
  constructor() {
    super();
    this.context = { activeTab: undefined };
  }

  /** The Info screen is shown: a tab that was set stays, whatever the broker offers. */
  init() {
    this.context.activeTab ??= defaultTab(validateCompanyAccess(companyService.context.company));
  }

  setActiveTab(tab: EInfoTab | undefined) {
    this.context.activeTab = tab;
  }

  reset() {
    this.context.activeTab = undefined;
  }
}

export const infoNavigationService = new InfoService();

export const useInfoNavigation = () => useService(infoNavigationService, (context) => context);

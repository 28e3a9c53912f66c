import { companyService } from "../../core/company/company";
import { validateCompanyAccess } from "../../core/company/companyAccess";
import type { CompanyContact } from "../../model/company";
import { DEMO_LOGINS, ECrmType, ELoginAs } from "../../model/session";
import { deviceFacts } from "../../platform/deviceFacts";

/** The broker's own page for opening a demo account from this kind of phone. */
export const demoRegistrationUrl = () =>
  companyService.getDemoRegistrationUrl(deviceFacts.platform);

/** An empty text counts; a dial code alone is no way to reach anyone. */
const hasContactField = (contact: CompanyContact = {}) =>
  [
    contact.mobile,
    contact.website,
    contact.email,
    contact.businessHoursTimeZone,
    contact.businessHours,
    contact.socialMedia,
  ].some((field) => field !== undefined);

/** What the broker, as it is known now, offers in Settings to a session of this kind. */
export function settingFactsOf(loginAs: ELoginAs, crmType: ECrmType | undefined) {
  const { company, contact } = companyService.context;
  const access = validateCompanyAccess(company);
  const isDemo = DEMO_LOGINS.includes(loginAs);
  const isCompanyLogin = loginAs === ELoginAs.LIVE;
  const takesTickets = crmType !== ECrmType.DOZOVUDUR;
  return {
    loginAs,
    isDemo,
    hasDemoAccess: companyService.getDemoAccess(),
    hasExperienceAccess: access.hasExperienceAccess,
    hasFundManagementAccess: access.hasFundManagementAccess,
    /** Despite its name, true shows the row. */
    hideOneClickToggle: access.hasOneClickTrading,
    hideDemoCreation: isDemo || !(demoRegistrationUrl() || access.hasDemoAccountCreation),
    showChangePassword: !isCompanyLogin || access.hasChangePasswordAccess,
    showSupport: isCompanyLogin && access.hasCustomerServiceAccess && takesTickets,
    showCancelAccount: access.hasAccountClosureAccess && takesTickets,
    showContactUs: hasContactField(contact),
  };
}

export type SettingFacts = ReturnType<typeof settingFactsOf>;

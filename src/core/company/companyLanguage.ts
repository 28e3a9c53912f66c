import type { CompanyProfile } from "../../model/company";
import { changeLanguage, getLanguageFromStorage, getUserLanguage } from "../language/language";
import { FALLBACK_LANG_OPTION, isLanguageCode } from "../language/languages";
import { companyService } from "./company";

const isOffered = (company: CompanyProfile | undefined, language: string) =>
  company?.supportedLanguages?.includes(language) ?? true;

/**
 * A trading account may carry a language. One that the broker doesn't offer is ignored: the next
 * start would replace it and restart the app, over and over for Arabic.
 */
export const changeToAccountLanguage = async (language: string | undefined) => {
  if (!isLanguageCode(language)) return;
  if (companyService.context.loading) await companyService.retrieveCompanyProfile();
  if (isOffered(companyService.context.company, language)) await changeLanguage({ language });
};

/**
 * Once per start, when the profile and the sign-in state are known: a language that was never chosen,
 * or that the broker doesn't offer any more, gives way to the broker's default. A stored text that is
 * no language of the app is left alone.
 */
export const checkStartUpLanguage = async (updateLanguageCallback: () => Promise<unknown>) => {
  const { company } = companyService.context;
  const chosen = getUserLanguage();
  if (getLanguageFromStorage() && (!chosen || isOffered(company, chosen))) return;
  await changeLanguage({
    language: company?.defaultLanguage || FALLBACK_LANG_OPTION.value,
    updateLanguageCallback,
  });
};

import { browser } from "../platform/browser";
import { buildSettings } from "../platform/buildSettings";
import { geolocationService } from "./api/geolocation";
import { envConfig } from "./environment";
import { getQueryLangFromTLang } from "./language/language";

/** For links without a scheme, as brokers write them: "example.com" is "https://example.com". */
export const formatUrl = (text: string | undefined) => {
  if (!text) return undefined;
  return text.includes("https:") || text.includes("http:") ? text : `https://${text}`;
};

const parse = (text: string | undefined) => {
  try {
    return text ? new URL(text) : undefined;
  } catch {
    return undefined;
  }
};

/** Braces stay as they are in a query and are encoded in a path. */
const languagePlaceholder = /(?:\{|%7B){2}language(?:\}|%7D){2}/i;

/** The address with the user's language in its "{{language}}"; nothing if it isn't an address. */
export const getLocalisedUrl = (text: string | undefined) =>
  parse(text)?.href.replace(languagePlaceholder, getQueryLangFromTLang());

/** Some brokers have a domain of its own for mainland China, where their usual one doesn't open. */
export const formatMobileUrl = (text: string | undefined) => {
  const address = getLocalisedUrl(text);
  const domainInChina = buildSettings.WEB_DOMAIN_CHINA;
  return domainInChina && envConfig.baseURL && geolocationService.getIsChina()
    ? address?.replace(envConfig.baseURL, domainInChina)
    : address;
};

/** Addresses come from the back end and from push messages; some schemes run code or start other apps. */
const webPageAt = (text: string | undefined) => {
  const address = formatMobileUrl(text);
  return address && /^https?:/.test(address) ? address : undefined;
};

/** Shows a web page over the app. Anything else opens nothing. */
export const openInAppBrowser = (text: string | undefined) => {
  const address = webPageAt(text);
  if (address) browser.openPage(address);
};

/** The same for a link that has to be asked for first. Call it in the tap, before any `await`. */
export const openInAppBrowserWhenKnown = (link: Promise<string | undefined>) =>
  browser.openPageWhenKnown(link.then(webPageAt));

/** A link inside a text, which may also lead to mail or to the phone. */
export const openTextLink = (text: string | undefined) => {
  const link = parse(text);
  if (link?.protocol === "mailto:" || link?.protocol === "tel:") browser.openElsewhere(link.href);
  else openInAppBrowser(text);
};

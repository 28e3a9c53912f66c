/**
 * The names under which a tenant's settings reach the app. Each is a text; one that isn't set is
 * absent. Addresses have no slash at their end.
 */
export type BuildSettingName =
  /** "prod", "uat" or "sit"; any other counts as development. */
  | "ENVIRONMENT"
  /** The broker's name in the monitoring of crashes. */
  | "TENANT_ID"
  /** Serves the chart pages, and stands in for each domain below that isn't set. */
  | "DOMAIN"
  /** Every request, and the live connection. */
  | "API_DOMAIN"
  /** In place of the one above, for users in mainland China. */
  | "API_DOMAIN_FALLBACK"
  /** Logos, and files of the chart pages. */
  | "STATIC_DOMAIN"
  /** In place of the one above, for users in mainland China. */
  | "STATIC_DOMAIN_FALLBACK"
  /** Stands in texts that tell users where to turn. */
  | "SUPPORT_EMAIL"
  /** Flags in the calendar, as `/h24/<country>.png`. */
  | "FLAG_IMAGES_URL"
  /** The player of the education's videos, at `/embed/<id>`, and the long form of their links. */
  | "VIDEO_SERVICE_URL"
  /** The short form of those links. */
  | "VIDEO_SHORT_LINK_URL"
  /** Terms and privacy policy of practice accounts, under `/docs/`. */
  | "PROD_DOCS_URL"
  /** The same for a "sit" build. */
  | "SIT_DOCS_URL"
  /** Where a banner for a new account leads, with the few brokers that have such a page. */
  | "ACCOUNT_OPENING_URL"
  /** In place of `DOMAIN` in links to web pages, for users in mainland China. */
  | "WEB_DOMAIN_CHINA"
  /** The host of links that open a chat with support; "wa.me" where none is set. */
  | "WHATSAPP_CHAT_HOST"
  // The keys of the native SDKs, from the tenant's `kits`.
  | "MIXPANEL_TOKEN"
  | "APPSFLYER_KEY"
  | "APPSFLYER_APP_ID"
  | "ADJUST_APP_TOKEN_ANDROID"
  | "ADJUST_APP_TOKEN_IOS"
  | "ADJUST_REGISTRATION_TOKEN_ANDROID"
  | "ADJUST_REGISTRATION_TOKEN_IOS"
  | "TENANT_FB_APP_ID"
  | "DATADOG_CLIENT_TOKEN"
  | "DATADOG_APPLICATION_ID";

/** What the tenant's build was made with; fixed for the run. */
export type BuildSettings = Readonly<Partial<Record<BuildSettingName, string>>>;

/** The native kits that only some tenants use. Code may reach for one only where the build holds it. */
export type NativeKit =
  | "firebase"
  | "mixpanel"
  | "appsflyer"
  | "adjust"
  | "facebook"
  | "datadog"
  | "trackingConsent";

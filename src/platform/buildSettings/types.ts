/**
 * The names under which a tenant's settings reach the app. Each is a text; one that isn't set is
 * absent.
 */
export type BuildSettingName =
  | "ENVIRONMENT"
  | "TENANT_ID"
  | "DOMAIN"
  | "API_DOMAIN"
  | "API_DOMAIN_FALLBACK"
  | "STATIC_DOMAIN"
  | "STATIC_DOMAIN_FALLBACK"
  | "SUPPORT_EMAIL"
  | "FLAG_IMAGES_URL"
  | "VIDEO_SERVICE_URL"
  | "VIDEO_SHORT_LINK_URL"
  | "PROD_DOCS_URL"
  | "SIT_DOCS_URL"
  | "ACCOUNT_OPENING_URL"
  | "WEB_DOMAIN_CHINA"
  | "WHATSAPP_CHAT_HOST"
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

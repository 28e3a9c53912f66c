import { buildSettings } from "../platform/buildSettings";

/** Names of the environments that a build may be made for. Any other counts as development. */
export const ENativeProjectEnvironment = {
  RELEASE_SIT: "release-sit",
  SIT: "sit",
  UAT: "uat",
  PROD: "prod",
} as const;
export type ENativeProjectEnvironment =
  (typeof ENativeProjectEnvironment)[keyof typeof ENativeProjectEnvironment];

/** Where the build's back end is. Domains are origins, without a slash at the end. */
export const envConfig = {
  environment: buildSettings.ENVIRONMENT ?? "dev",
  /** Serves the chart pages, and stands in for every domain that isn't set. */
  baseURL: buildSettings.DOMAIN ?? "",
  apiDomain: buildSettings.API_DOMAIN ?? "",
  /** For mainland China, as is the other fallback. */
  apiDomainFallback: buildSettings.API_DOMAIN_FALLBACK ?? "",
  staticDomain: buildSettings.STATIC_DOMAIN ?? "",
  staticDomainFallback: buildSettings.STATIC_DOMAIN_FALLBACK ?? "",
};

export const isSIT = (environment?: string) =>
  environment === ENativeProjectEnvironment.SIT ||
  environment === ENativeProjectEnvironment.RELEASE_SIT;
export const isUAT = (environment?: string) => environment === ENativeProjectEnvironment.UAT;
export const isPROD = (environment?: string) => environment === ENativeProjectEnvironment.PROD;

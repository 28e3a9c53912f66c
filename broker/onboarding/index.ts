import type { Route } from "../routes.ts";
import { DIAL_COUNTRIES, REGISTRATION_COUNTRIES } from "./countries.ts";

export function onboardingRoutes(): Route[] {
  return [
    {
      method: "GET",
      path: "/api/account/v1/country",
      access: "open",
      answer: () => DIAL_COUNTRIES,
    },
    {
      method: "GET",
      path: "/api/account/v1/sicountry",
      access: "open",
      answer: () => REGISTRATION_COUNTRIES,
    },
  ];
}

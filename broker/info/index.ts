import { z } from "zod";
import type { Route } from "../routes.ts";

const ASSET_TYPES = [
  "CAROUSEL",
  "BANNER_DEPOSIT",
  "BANNER_ACCOUNT_LIVE",
  "BANNER_ACCOUNT_DEMO",
  "SPLASH",
  "CATEGORY",
  "TNC",
  "FIREBASE_KEY_FILE",
  "FEATURE_ANNOUNCEMENT_CONTENT",
  "FEATURE_ANNOUNCEMENT_ICON",
  "COMPANY_ASSET",
  "PUSH_NOTIFICATION_ASSET",
];

export function infoRoutes(): Route[] {
  return [
    {
      method: "GET",
      path: "/api/config/v1/asset",
      access: "open",
      answer({ query }) {
        query(z.object({ assetType: z.enum(ASSET_TYPES) }));
        return [];
      },
    },
    {
      method: "GET",
      path: "/api/config/v1/announcement",
      access: "open",
      answer: ({ origin }) => [
        {
          id: 1,
          announcementHeader: "Holiday hours",
          announcement:
            "US shares close at 18:00 UTC on the last trading day of the year.\nOther markets keep their usual hours.",
          url: `${origin}/pages/hours`,
        },
        {
          id: 2,
          announcement: "Spreads on major pairs are now lower during the London session.",
        },
        {
          id: 3,
          announcementHeader: "Maintenance",
          announcement:
            "The platform is being maintained on Saturday from 10:00 to 12:00 UTC. Prices stand still during this time, orders can't be placed, and open positions stay as they are until it is over.",
          url: `${origin}/pages/maintenance`,
        },
      ],
    },
    {
      method: "GET",
      path: "/api/config/v1/feature/announcements",
      access: "user",
      answer: () => [],
    },
    { method: "GET", path: "/api/plugin/v1/signals", access: "user", answer: () => [] },
    { method: "GET", path: "/api/plugin/v1/signals/favourite", access: "user", answer: () => [] },
    { method: "GET", path: "/api/plugin/v1/news", access: "user", answer: () => [] },
    {
      method: "GET",
      path: "/api/plugin/v1/calendar/event/details",
      access: "user",
      answer: () => [],
    },
    {
      method: "GET",
      path: "/api/plugin/v1/education/video",
      access: "user",
      answer: () => ({ videoList: [] }),
    },
  ];
}

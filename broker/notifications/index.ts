import { z } from "zod";
import { ENotificationType } from "../../src/model/notification.ts";
import type { Route } from "../routes.ts";

export function notificationRoutes(): Route[] {
  return [
    {
      method: "GET",
      path: "/api/notification/v1/summary",
      access: "user",
      answer: () =>
        Object.values(ENotificationType).map((notificationType) => ({
          notificationType,
          unread: 0,
        })),
    },
    {
      method: "GET",
      path: "/api/notification/v2",
      access: "user",
      answer({ query }) {
        query(z.object({ notificationType: z.enum(ENotificationType) }));
        return [];
      },
    },
  ];
}

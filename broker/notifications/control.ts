import { z } from "zod";

import { ENotificationSettingsType, ENotificationType } from "../../src/model/notification.ts";
import type { NotificationMetadata } from "../../src/model/notification.ts";
import { isRecord } from "../../src/model/record.ts";
import type { Route } from "../routes.ts";
import { findLogin } from "../session/identity.ts";
import type { World } from "../world.ts";
import type { Audience, Notifier } from "./notifier.ts";

const asked = z.object({
  notificationType: z.enum(ENotificationType),
  login: z.union([z.string(), z.number()]).optional(),
  accountNumber: z.int().optional(),
  settingType: z.enum(ENotificationSettingsType).optional(),
  notificationTemplate: z.string().optional(),
  title: z.string().optional(),
  message: z.string().default(""),
  created: z.number().optional(),
  publishDate: z.number().optional(),
  read: z.boolean().optional(),
  url: z.string().optional(),
  orderId: z.int().optional(),
  metadata: z.custom<NotificationMetadata>(isRecord, "must be a record").optional(),
});

const USUAL_TYPES = {
  ORDER: ENotificationSettingsType.NT_ORDER_CREATE,
  SYSTEM: ENotificationSettingsType.NT_FCM_SYSTEM_PUBLIC,
  INFORMATION: ENotificationSettingsType.NT_SIGNAL_EVENT,
};

function audienceOf(world: World, kind: ENotificationType, name?: string | number): Audience {
  if (name === undefined) return "everyone";
  const { user, account = world.accounts.get(user.selected ?? 0) } = findLogin(world, name);
  return kind === ENotificationType.ORDER && account ? { account } : { userId: user.id };
}

export const notificationControl = (world: World, notifier: Notifier): Route => ({
  method: "POST",
  path: "/control/notification",
  access: "open",
  answer({ body }) {
    const { notificationType: kind, login, accountNumber, settingType, ...fields } = body(asked);
    return notifier.notify(kind, audienceOf(world, kind, accountNumber ?? login), {
      ...fields,
      settingType: settingType ?? USUAL_TYPES[kind],
    });
  },
});

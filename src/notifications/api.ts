import { ApiRequest } from "../core/api/request";
import type {
  AppNotification,
  ENotificationType,
  NotificationSetting,
  NotificationSummary,
} from "../model/notification";

/** Listing a kind marks its entries as read. */
export const notification = (
  params: { notificationType: ENotificationType },
  signal?: AbortSignal,
) => ApiRequest.get<AppNotification[]>("/api/notification/v2", { params, signal });

export const notificationSummary = (signal?: AbortSignal) =>
  ApiRequest.get<NotificationSummary[]>("/api/notification/v1/summary", { signal });

const SETTINGS = "/api/notification/v1/settings";

export const notificationSettingsAPI = {
  get: () => ApiRequest.get<NotificationSetting[]>(SETTINGS),
  /** Takes the complete list, as it came but for what the user has changed. */
  update: (settings: readonly NotificationSetting[]) => ApiRequest.post(SETTINGS, settings),
};

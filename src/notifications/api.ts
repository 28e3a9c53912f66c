import { ApiRequest } from "../core/api/request";
import type {
  AppNotification,
  ENotificationType,
  NotificationSetting,
  NotificationSummary,
} from "../model/notification";
import { aListOfRecords } from "../core/api/shapes";

/** Listing a kind marks its entries as read. */
export const notification = (
  params: { notificationType: ENotificationType },
  signal?: AbortSignal,
) =>
  ApiRequest.get("/api/notification/v2", {
    params,
    signal,
    expects: aListOfRecords<AppNotification>(),
  });

export const notificationSummary = (signal?: AbortSignal) =>
  ApiRequest.get("/api/notification/v1/summary", {
    signal,
    expects: aListOfRecords<NotificationSummary>(),
  });

const SETTINGS = "/api/notification/v1/settings";

export const notificationSettingsAPI = {
  get: () => ApiRequest.get(SETTINGS, { expects: aListOfRecords<NotificationSetting>() }),
  /** Takes the complete list, as it came but for what the user has changed. */
  update: (settings: readonly NotificationSetting[]) => ApiRequest.post(SETTINGS, settings),
};

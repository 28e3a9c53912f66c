import { getMappedEnumLabelFn } from "../../core/labels";
import { t } from "../../core/language/translation";
import { ESignalAction, ESignalDirection, ESignalOrderStatus } from "../../model/signal";

const statusLabels: Readonly<Record<ESignalOrderStatus, () => string>> = {
  [ESignalOrderStatus.DRAFT]: () => t("Draft"),
  [ESignalOrderStatus.EXPIRED]: () => t("Expired"),
  [ESignalOrderStatus.BUYSTOP]: () => t("Buy Stop"),
  [ESignalOrderStatus.BUYLIMIT]: () => t("Buy Limit"),
  [ESignalOrderStatus.LIVETRADE]: () => t("Live Market"),
  [ESignalOrderStatus.SELLSTOP]: () => t("Sell Stop"),
  [ESignalOrderStatus.SELLLIMIT]: () => t("Sell Limit"),
  [ESignalOrderStatus.CLOSEDFLAT]: () => t("Closed Flat"),
  [ESignalOrderStatus.CLOSEDLOSS]: () => t("Closed Loss"),
  [ESignalOrderStatus.CLOSEDPROFIT]: () => t("Closed Profit"),
};

const directionLabels: Readonly<Record<ESignalDirection, () => string>> = {
  [ESignalDirection.BULLISH]: () => t("Bullish"),
  [ESignalDirection.BEARISH]: () => t("Bearish"),
  [ESignalDirection.NEUTRAL]: () => t("Neutral"),
};

const actionLabels: Readonly<Record<ESignalAction, () => string>> = {
  [ESignalAction.BUY]: () => t("Buy"),
  [ESignalAction.SELL]: () => t("Sell"),
};

export const mapSignalOrderStatusToText = (status: number) =>
  getMappedEnumLabelFn(statusLabels, status)();

export const mapDirectionToText = (direction: number) =>
  getMappedEnumLabelFn(directionLabels, direction)();

export const mapActionToText = (action: number) => getMappedEnumLabelFn(actionLabels, action)();

import { useTranslation } from "../../core/language/translation";
import { mapOrderTypeToText } from "../../core/orderLabels";
import { rgba, useTheme } from "../../core/theme/theme";
import { ENotificationOrderStateCentroid } from "../../model/notification";
import type { EOrderType } from "../../model/order";
import { NO_FIGURE } from "../../ui/text/numberText";
import { Tag } from "../../ui/text/Tag";
import {
  mapNotificationOrderStateCentroidToText,
  mapNotificationOrderStateToColor,
  mapOrderTypeToColor,
} from "../templates";

export function OrderStatusTag({ orderState }: { orderState?: ENotificationOrderStateCentroid }) {
  useTranslation();
  const { colors } = useTheme().theme;
  if (!orderState || orderState === ENotificationOrderStateCentroid.CLOSED) return null;
  return (
    <Tag size="large" {...mapNotificationOrderStateToColor(orderState, colors)}>
      {mapNotificationOrderStateCentroidToText(orderState).orderStateText?.toUpperCase()}
    </Tag>
  );
}

export function OrderTypeTag({ orderType }: { orderType?: EOrderType }) {
  useTranslation();
  const color = mapOrderTypeToColor(orderType, useTheme().theme.colors);
  return (
    <Tag size="large" textColor={color} backgroundColor={rgba(color, 0.2)}>
      {mapOrderTypeToText(orderType) || NO_FIGURE}
    </Tag>
  );
}

import { ScrollView, View } from "react-native";

import { convertSize } from "../../core/device";
import { useTranslation } from "../../core/language/translation";
import { useTheme } from "../../core/theme/theme";
import {
  OrderItemDetailedSection,
  OrderItemDetailedSectionDivider,
} from "../../orders/details/OrderItemDetailed";
import { MarketTimeText } from "../../orders/MarketTimeText";
import { NavigationHeader } from "../../ui/layout/NavigationHeader";
import { createStyles } from "../../ui/styles";
import { EDataTestId } from "../../ui/testIds";
import { AndroidText } from "../../ui/text/AndroidText";
import { FormattedNumberText } from "../../ui/text/FormattedNumberText";
import { NO_FIGURE } from "../../ui/text/numberText";
import { textStyles } from "../../ui/text/textStyles";
import { mapOrderTypeToColor } from "../templates";
import { ELabelValueItemType } from "./detailContent";
import type { DetailContent, LabelValue } from "./detailContent";

export function NotificationOrderDetail({
  content: { title, orderType, orderTypeText, identity, figures },
  onBack,
}: {
  content: DetailContent;
  onBack?: () => void;
}) {
  const styles = useStyles();
  const color = mapOrderTypeToColor(orderType, useTheme().theme.colors);
  return (
    <View style={styles.screen}>
      <NavigationHeader autoPadding title={title} onBack={onBack} />
      <ScrollView contentContainerStyle={styles.content}>
        <AndroidText
          testID={EDataTestId.NOTIFICATION_ORDER_DETAILS_MODAL_ORDER_TYPE}
          style={[styles.orderType, { color }]}
        >
          {orderTypeText || NO_FIGURE}
        </AndroidText>
        {identity.map((row, index) => (
          <NotificationLabelValueItem key={index} row={row} />
        ))}
        <OrderItemDetailedSectionDivider />
        {figures.map((row, index) => (
          <NotificationLabelValueItem key={index} row={row} />
        ))}
      </ScrollView>
    </View>
  );
}

function NotificationLabelValueItem({ row }: { row: LabelValue }) {
  const styles = useStyles();
  return (
    <OrderItemDetailedSection label={row.title} testID="notification-order-details">
      {row.type === ELabelValueItemType.TEXT && (
        <AndroidText style={styles.value}>{row.value || NO_FIGURE}</AndroidText>
      )}
      {row.type === ELabelValueItemType.NUMBER && (
        <FormattedNumberText {...row.options} value={row.value || undefined} style={styles.value} />
      )}
      {row.type === ELabelValueItemType.DATE && (
        <MarketTimeText timestamp={row.value} size={14} colorIndex={0} />
      )}
    </OrderItemDetailedSection>
  );
}

export function NotificationOrderDetailEmptyContent() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.screen}>
      <NavigationHeader autoPadding />
      <View style={styles.empty}>
        <AndroidText style={styles.emptyText}>
          {t("Unable to retrieve details. Please try again.")}
        </AndroidText>
      </View>
    </View>
  );
}

const useStyles = createStyles(({ colors, sizes: { mobile } }) => ({
  screen: { flex: 1, backgroundColor: colors.background[0] },
  content: { paddingVertical: convertSize(8) },
  orderType: {
    alignSelf: "flex-start",
    marginStart: mobile.basePaddingStart,
    marginVertical: convertSize(8),
    ...textStyles.title,
    fontWeight: "bold",
  },
  value: { ...textStyles.body, fontWeight: "500" },
  empty: { flex: 1, justifyContent: "center", padding: convertSize(24) },
  emptyText: { ...textStyles.body, fontWeight: "bold", textAlign: "center" },
}));

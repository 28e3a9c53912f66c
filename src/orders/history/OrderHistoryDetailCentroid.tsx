import { t } from "../../core/language/translation";
import { mapOrderFillPolicyToText, mapOrderStateToTextCentroid } from "../../core/orderLabels";
import type { CentroidHistoryOrder } from "../../model/orderRecords";
import { EDataTestId } from "../../ui/testIds";
import {
  DetailHeading,
  DetailTime,
  OrderItemDetailed,
  OrderItemDetailedSection as Row,
} from "../details/OrderItemDetailed";
import { finiteVolumeText, priceText, textOrDash } from "../figures";

export function OrderHistoryDetailCentroid({ order }: { order: CentroidHistoryOrder }) {
  return (
    <OrderItemDetailed title={t("Order History")} symbol={order.symbol} orderType={order.orderType}>
      <DetailHeading>{t("Orders")}</DetailHeading>
      <Row label={t("Open Date")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_OPEN_DATE}>
        <DetailTime timestamp={order.openTime} />
      </Row>
      <Row label={t("Status")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_STATUS}>
        {mapOrderStateToTextCentroid(order.centroidOrderState).orderStateText}
      </Row>
      <Row
        label={t("Avg Filled Price")}
        testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_AVG_FILLED_PRICE}
      >
        {priceText(order.avgFilledPrice, order.decimal)}
      </Row>
      <Row label={t("Price")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_PRICE}>
        {priceText(order.openPrice, order.decimal)}
      </Row>
      <Row label={t("Volume")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_SIZE}>
        {finiteVolumeText(order.lotSize)}
      </Row>
      <Row
        label={t("Fill Volume")}
        testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_FILL_VOLUME}
      >
        {finiteVolumeText(order.filledLotSize)}
      </Row>
      <Row label={t("Validity")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_FILL_POLICY}>
        {mapOrderFillPolicyToText(order.fillPolicy)}
      </Row>
      <Row label={t("Order ID")} testID={EDataTestId.ASSET_HISTORY_ORDER_DEAL_COLUMN_ORDER_ID}>
        {textOrDash(order.orderId)}
      </Row>
    </OrderItemDetailed>
  );
}
